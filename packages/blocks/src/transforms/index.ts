export { findTransform, getBlockTransforms } from './get-block-transforms';
export { getPossibleBlockTransformations, switchToBlockType } from './switch-to-block-type';

export { findTransform, getBlockTransforms, getTransformsOfType } from './get-block-transforms';
export {
	getPossibleBlockTransformations,
	needsOtherParent,
	switchToBlockType,
} from './switch-to-block-type';

export { BlockTransformationsMenu, listTransformations } from './block-transformations-menu';

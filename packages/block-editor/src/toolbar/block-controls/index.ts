export { BlockControls, BlockFormatControls } from './block-controls';
export { BlockIcon } from './block-icon';

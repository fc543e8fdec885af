export { BlockControls, BlockFormatControls, useBlockControlsFill } from './block-controls';
export type { BlockControlsGroup, BlockControlsProps } from './block-controls';
export { BlockIcon } from './block-icon';

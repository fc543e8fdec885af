export { BlockDraggableWrapper } from './block-draggable-wrapper';
export { DraggableBlock } from './draggable-block';

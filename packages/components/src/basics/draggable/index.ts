export { Draggable } from './draggable';
export type { DraggableProps, DragPosition } from './draggable';
export { DraggableTrigger } from './draggable-trigger';
export type { DraggableTriggerProps } from './draggable-trigger';

export { DragArea } from './drag-area';
export type { AreaPoint, DragAreaProps } from './drag-area';

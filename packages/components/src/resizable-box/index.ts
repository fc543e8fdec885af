export { ResizableBox } from './resizable-box';
export type { ResizableBoxProps } from './resizable-box';

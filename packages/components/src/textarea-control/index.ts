export { TextareaControl } from './textarea-control';
export type { TextareaControlProps } from './textarea-control';

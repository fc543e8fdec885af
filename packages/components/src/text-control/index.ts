export { TextControl } from './text-control';
export type { TextControlProps } from './text-control';

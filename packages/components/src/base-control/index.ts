export { BaseControl } from './base-control';
export type { BaseControlProps } from './base-control';

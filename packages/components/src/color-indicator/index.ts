export { ColorIndicator } from './color-indicator';
export type { ColorIndicatorProps } from './color-indicator';

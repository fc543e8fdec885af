export { QueryControls } from './query-controls';
export type { QueryControlsProps } from './query-controls';

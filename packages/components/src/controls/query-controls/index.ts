export { buildTermsTree } from './build-terms-tree';
export { QueryControls } from './query-controls';
export type { QueryControlsProps } from './query-controls';

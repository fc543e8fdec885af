export { SegmentedControl } from './segmented-control';
export type { SegmentedControlProps } from './segmented-control';

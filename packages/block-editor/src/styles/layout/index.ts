export { getAllowedAlignments, useAllowedBlockAlignments } from './allowed-alignments';
export { LayoutProvider, defaultLayout, useLayout } from './layout-context';
export { getLayoutType, getLayoutTypes } from './layout-types';
export type { Layout } from './types';

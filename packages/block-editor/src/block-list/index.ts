export { BlockList } from './block-list';
export type { BlockListProps } from './types';
export { BlockInsertionIndicator } from './insertion-indicator';
export { useEditorWrapperStyles } from './wrapper-styles';

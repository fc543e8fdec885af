export { BlockList } from './block-list';
export type { BlockListProps } from './types';
export { useEditorWrapperStyles } from './wrapper-styles';

export { BlockListBlock } from './block-list-block';
export type { BlockListBlockProps } from './block-list-block';

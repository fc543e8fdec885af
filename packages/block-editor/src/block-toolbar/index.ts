export { BlockToolbar, type BlockToolbarProps } from './block-toolbar';

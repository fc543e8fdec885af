export { BlockToolbar } from './block-toolbar';

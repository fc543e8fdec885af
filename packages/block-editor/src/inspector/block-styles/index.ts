export { BlockStyles } from './block-styles';

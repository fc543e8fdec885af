export { hasSplitBorders } from './border';

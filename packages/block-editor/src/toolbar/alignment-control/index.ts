export { AlignmentControl, AlignmentToolbar } from './alignment-control';
export { BlockAlignmentControl, BlockAlignmentToolbar } from './block-alignment-control';
export {
	BlockVerticalAlignmentControl,
	BlockVerticalAlignmentToolbar,
} from './vertical-alignment-control';

import type { MergedStyle, RichTextProps } from '@veltrane/block-editor';
import type { BlockAttributeValues } from '@veltrane/blocks';

/** What the block list gives the view of a text block. */
export interface TextEditProps {
	attributes: BlockAttributeValues;
	clientId: string;
	setAttributes: (attributes: BlockAttributeValues) => void;
	/** Absent when the block may not be removed. */
	mergeBlocks?: RichTextProps['onMerge'];
	onReplace?: RichTextProps['onReplace'];
	style?: MergedStyle;
}

import type { Block } from '@veltrane/blocks';
import type { ViewStyle } from 'react-native';
import type { BlockContextValue } from '../../edit-context/block-context';
import type { RichTextProps } from '../../rich-text';
import type { MergedStyle } from '../../styles/global-styles';

/** The sizes that a container has worked out for its blocks, by their client ids. */
export type ContentStyle = Readonly<Record<string, ViewStyle>>;

/** What the block list gives the view of every block. */
export interface BlockEditProps<Attributes> {
	attributes: Attributes;
	setAttributes: (attributes: Partial<Attributes>) => void;
	clientId: string;
	name: string;
	isSelected: boolean;
	/** The values that the type asks for by `usesContext`. */
	context: BlockContextValue;
	/** The room that the view has. */
	blockWidth: number;
	parentWidth?: number;
	contentStyle?: ContentStyle;
	/** Removes the container, where that can't do without this block. */
	onDeleteBlock?: () => void;
	/** How the container aligns its text. */
	parentBlockAlignment?: string;
	/** The theme's style for this block with the block's own laid over it. */
	style?: MergedStyle;
	/** What the type and its supports ask of the block's frame. */
	wrapperProps?: {
		style?: { borderColor?: string; background?: string; backgroundColor?: string };
	};
	/** A container has them in a page, whose style sheets and controls see to its layout. */
	__unstableLayoutClassNames?: string;
	onFocus: () => void;
	/** Absent when the block's list is locked. */
	insertBlocksAfter?: (blocks: Block | Block[]) => void;
	/** These three are absent when the block may not be removed. */
	mergeBlocks?: RichTextProps['onMerge'];
	onReplace?: RichTextProps['onReplace'];
	onRemove?: () => void;
}

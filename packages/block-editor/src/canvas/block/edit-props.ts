import type { Block } from '@veltrane/blocks';
import type { ViewStyle } from 'react-native';
import type { BlockContextValue } from '../../edit-context/block-context';
import type { RichTextProps } from '../../rich-text';
import type { MergedStyle } from '../../styles/global-styles';

/** The sizes that a container computed for its inner blocks, by client id. */
export type ContentStyle = Readonly<Record<string, ViewStyle>>;

/** The props that the view of every block gets. */
export interface BlockEditProps<Attributes> {
	attributes: Attributes;
	setAttributes: (attributes: Partial<Attributes>) => void;
	clientId: string;
	name: string;
	isSelected: boolean;
	/** The context values that the block type lists in `usesContext`. */
	context: BlockContextValue;
	/** The available width, in points. */
	blockWidth: number;
	parentWidth?: number;
	contentStyle?: ContentStyle;
	/**
	 * To be called instead of `onRemove` where it is set: removes the block together with its container,
	 * which makes no sense without the block.
	 */
	onDeleteBlock?: () => void;
	/** The text alignment of the container. */
	parentBlockAlignment?: string;
	/** The theme's style for this block, merged with the block's own. */
	style?: MergedStyle;
	/** The props of the block's wrapper that the block type and its supports add. */
	wrapperProps?: {
		style?: { borderColor?: string; background?: string; backgroundColor?: string };
	};
	/**
	 * The classes for the layout of a container. Set only in a browser, where style sheets arrange the inner
	 * blocks.
	 */
	__unstableLayoutClassNames?: string;
	onFocus: () => void;
	/** Undefined if the list of blocks is locked. */
	insertBlocksAfter?: (blocks: Block | Block[]) => void;
	/** Undefined if the block can't be removed, as are `onReplace` and `onRemove`. */
	mergeBlocks?: RichTextProps['onMerge'];
	onReplace?: RichTextProps['onReplace'];
	onRemove?: () => void;
}

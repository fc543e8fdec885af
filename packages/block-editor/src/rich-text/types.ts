import type { Block } from '@veltrane/blocks';
import type { Completer } from '@veltrane/components';
import type { ReactNode } from 'react';
import type { InsertionMeta } from '../store/actions/insert';
import type { InitialPosition } from '../store/state/actions';
import type { FieldChildrenProps, TextProps } from './native/types';

export type ReplaceBlock = (
	blocks: Block[],
	indexToSelect?: number,
	initialPosition?: InitialPosition,
	meta?: InsertionMeta,
) => void;

/**
 * How keys and pastes in a text can change the block of the text. A block type passes the callbacks for what
 * it supports.
 */
export interface BlockCallbacks {
	/** Replaces the block with other blocks. */
	onReplace?: ReplaceBlock;
	/**
	 * Creates a block from one half of the split text. The half for which `keepsIdentity` is true keeps the
	 * identity of the split block.
	 */
	onSplit?: (html: string, keepsIdentity: boolean) => Block;
	/** Creates a block to insert between the two halves of the split text. */
	__unstableOnSplitMiddle?: () => Block;
	__unstableOnSplitAtEnd?: () => void;
	__unstableOnSplitAtDoubleLineEnd?: () => void;
	/** Joins the block with the next one if `forward` is true, otherwise with the previous one. */
	onMerge?: (forward: boolean) => void;
	onRemove?: (forward: boolean) => void;
	/**
	 * Called on Enter, unless Enter has turned the block into one of another type. Returns true if nothing
	 * else is to happen.
	 */
	onEnter?: () => boolean | void;
	disableLineBreaks?: boolean;
}

export interface RichTextProps extends TextProps, BlockCallbacks {
	/** The name of the attribute that holds the text. The store's selection refers to the text by this name. */
	identifier?: string;
	/** Whether the text counts as selected. If undefined, it does while the store's selection is in it. */
	isSelected?: boolean;
	__unstableDisableFormats?: boolean;
	/** Whether pasted content is inserted as plain text. */
	__unstablePastePlainText?: boolean;
	/** Whether a URL pasted into the empty text may become an embed. */
	__unstableEmbedURLOnPaste?: boolean;
	/** The text's own completers, which come before those that all texts have. */
	autocompleters?: readonly Completer[];
	/** Renders further views beside the text. */
	children?: (field: Pick<FieldChildrenProps, 'value' | 'onChange' | 'onFocus'>) => ReactNode;
	className?: string;
	'aria-label'?: string;
	/**
	 * This prop and the next two only have an effect in the browser edition. They are accepted here so that
	 * blocks can use the same props.
	 */
	inlineToolbar?: unknown;
	wrapperClassName?: unknown;
	__unstableAllowPrefixTransformations?: unknown;
}

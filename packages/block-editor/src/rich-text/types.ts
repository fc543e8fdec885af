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

/** What Enter and a paste in the middle of a text can do to its block. */
export interface BlockCallbacks {
	/** Puts other blocks in the place of this one. */
	onReplace?: ReplaceBlock;
	/** Makes a block of a part of the text; one part keeps the identity of the block. */
	onSplit?: (html: string, keepsIdentity: boolean) => Block;
	/** Makes the block that goes between the two parts. */
	__unstableOnSplitMiddle?: () => Block;
	__unstableOnSplitAtEnd?: () => void;
	__unstableOnSplitAtDoubleLineEnd?: () => void;
	/** Joins the block with the next one, or with the one before. */
	onMerge?: (forward: boolean) => void;
	onRemove?: (forward: boolean) => void;
	/** Hears of each Enter that turned the block into no other; true takes the key. */
	onEnter?: () => boolean | void;
	disableLineBreaks?: boolean;
}

export interface RichTextProps extends TextProps, BlockCallbacks {
	/** The attribute that holds the text; the selection is kept under it. */
	identifier?: string;
	/** Absent: the text is selected while the selection is in it. */
	isSelected?: boolean;
	__unstableDisableFormats?: boolean;
	/** Pastes go in as plain text. */
	__unstablePastePlainText?: boolean;
	/** An address pasted alone may become what it leads to. */
	__unstableEmbedURLOnPaste?: boolean;
	/** What else is offered while it is typed; these come first. */
	autocompleters?: readonly Completer[];
	/** Draws more beside the text. */
	children?: (field: Pick<FieldChildrenProps, 'value' | 'onChange' | 'onFocus'>) => ReactNode;
	className?: string;
	'aria-label'?: string;
	/** Accepted for the sake of the browser edition, like the next two: a phone has only one way. */
	inlineToolbar?: unknown;
	wrapperClassName?: unknown;
	__unstableAllowPrefixTransformations?: unknown;
}

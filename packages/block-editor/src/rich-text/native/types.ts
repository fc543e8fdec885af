import type {
	MarquetBlurEvent,
	MarquetKeyEvent,
	MarquetStyle,
	MarquetView,
} from '@veltrane/host/marquet';
import type { FormatList, FormatType, RichTextData, RichTextValue } from '@veltrane/rich-text';
import type { ComponentType, ReactNode, Ref, RefCallback } from 'react';
import type { StyleProp } from 'react-native';
import type { BaseStyles, MergedStyle } from '../../styles/global-styles';
import type { PresetColor } from '../../store/settings';

export type ChangeValue = (value: RichTextValue) => void;

export interface EnterEvent {
	value: RichTextValue;
	onChange: ChangeValue;
	shiftKey: boolean;
}

export interface DeleteEvent {
	/** Backspace, not Delete. */
	isReverse: boolean;
	value: RichTextValue;
}

export interface PasteEvent {
	value: RichTextValue;
	onChange: ChangeValue;
	html: string;
	plainText: string;
	files: readonly string[];
	activeFormats: FormatList;
}

/** A key press as views around the text get it. */
export type FieldKeyEvent = Pick<MarquetKeyEvent, 'keyCode' | 'shiftKey'> & {
	key?: string;
	preventDefault: () => void;
};

/** What follows a text while it is edited. */
export interface Follower {
	/** Hears every key first, and may prevent the rest. */
	onKeyDown: (event: FieldKeyEvent) => void;
	/** Whether something beside the text has to be drawn anew now that its HTML is this. */
	reactsTo?: (html: string, getValue: () => RichTextValue) => boolean;
}

/** What the views that a block draws beside its text get. */
export interface FieldChildrenProps {
	isSelected: boolean;
	/** Read whenever it is used, as more may be typed before anything is drawn. A copy of it stays as it is. */
	value: RichTextValue;
	onChange: ChangeValue;
	onFocus: () => void;
	/** Draws nothing; while it stands, what it is given follows the text. */
	editableTagName: ComponentType<Follower>;
}

/** How a text keeps up with an owner that need not draw what is typed: the view shows that already. */
export interface Typing {
	/** Tells the owner of a text or a caret, through `tell`. True when it keeps this text and draws nothing for it. */
	pass: (tell: () => void, html: string) => boolean;
	/** What was typed, where the owner still has that: its last drawing may be older. */
	read: () => Pick<NativeRichTextOwnProps, 'value' | 'selectionStart' | 'selectionEnd'> | undefined;
	/** Whether the owner has this text. */
	holds: (html: string) => boolean;
}

/** What a block says of one of its texts, and the field takes as it is. */
export interface TextProps {
	value?: string | RichTextData;
	onChange: (html: string) => void;
	/** Absent: all that are registered. */
	allowedFormats?: readonly string[];
	ref?: Ref<MarquetView | null>;
	tagName?: string;
	reversed?: boolean;
	start?: number;
	tagsToEliminate?: readonly string[];
	preserveWhiteSpace?: boolean;
	onBlur?: (event: MarquetBlurEvent) => void;
	unstableOnFocus?: () => void;
	__unstableMobileNoFocusOnMount?: boolean;
	withoutInteractiveFormatting?: boolean;
	placeholder?: string;
	placeholderTextColor?: string;
	deleteEnter?: boolean;
	disableEditingMenu?: boolean;
	disableSuggestions?: boolean;
	disableAutocorrection?: boolean;
	textAlign?: string;
	selectionColor?: string;
	fontSize?: string | number;
	fontFamily?: string;
	fontWeight?: string;
	fontStyle?: string;
	minWidth?: number;
	maxWidth?: number;
	containerWidth?: number;
	id?: string;
	accessibilityLabel?: string;
	/** Its background is what the text stands on; "transparent" where the caller sees to that. */
	style?: StyleProp<MarquetStyle> | MergedStyle;
}

/** The same with what ties the text to its owner. */
export interface NativeRichTextOwnProps extends TextProps {
	/** Only while this text holds the selection. */
	selectionStart?: number;
	selectionEnd?: number;
	onSelectionChange: (start: number, end: number) => void;
	/** Without it, everything typed is drawn at once, and the caret follows its letters where others write. */
	typing?: Typing;
	onEnter?: (event: EnterEvent) => void;
	/** Backspace at the start of the text, or Delete at its end. */
	onDelete?: (event: DeleteEvent) => void;
	onPaste?: (event: PasteEvent) => void;
	/** Letters come for which there is no text any more. */
	onStray?: () => void;
	/** The last change is a step of its own for undo. */
	__unstableOnCreateUndoLevel: () => void;
	/** This text holds the selection. */
	__unstableIsSelected?: boolean;
	blockIsSelected?: boolean;
	/** Asked when the block becomes selected without a place for the caret. */
	isCaretWantedAtEnd?: () => boolean;
	/** Asked when the block becomes selected and this text doesn't: whether another of its texts has. */
	isCaretInBlock?: () => boolean;
	clearCurrentSelectionOnUnmount?: () => void;
	children?: (props: FieldChildrenProps) => ReactNode;
	clientId?: string;
	identifier?: string;
	lineHeight?: string | number;
}

/** The same with what comes from the editor around. */
export interface NativeRichTextProps extends Omit<NativeRichTextOwnProps, 'ref'> {
	nativeEditorRef: RefCallback<MarquetView | null>;
	formatTypes: readonly FormatType[];
	colorScheme: 'light' | 'dark';
	areMentionsSupported: boolean;
	areXPostsSupported: boolean;
	parentBlockStyles?: { color?: string };
	baseGlobalStyles?: BaseStyles | null;
	colorPalette: readonly PresetColor[];
}

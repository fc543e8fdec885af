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
	/** Whether the key was Backspace and not Delete. */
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

/** A key press as passed to the text's `Follower`. */
export type FieldKeyEvent = Pick<MarquetKeyEvent, 'keyCode' | 'shiftKey'> & {
	key?: string;
	preventDefault: () => void;
};

/** Receives the keys of a text and reacts to its changes, as the autocompleter does. */
export interface Follower {
	/** Called for each key before the field handles it. `preventDefault` keeps the field from handling it. */
	onKeyDown: (event: FieldKeyEvent) => void;
	/**
	 * Whether something beside the text has to be rendered again now that the text is `html`, such as the
	 * list of completions.
	 */
	reactsTo?: (html: string, getValue: () => RichTextValue) => boolean;
}

/** The argument of the `children` function, which renders further views beside the text. */
export interface FieldChildrenProps {
	isSelected: boolean;
	/**
	 * The latest text. Its properties are read anew at each access, because letters can be typed without a
	 * render. A copy of this object doesn't change.
	 */
	value: RichTextValue;
	onChange: ChangeValue;
	onFocus: () => void;
	/**
	 * Renders nothing. While this component is mounted, the functions in its props receive the keys and
	 * changes of the text.
	 */
	editableTagName: ComponentType<Follower>;
}

/**
 * Connects a text to the store so that typed letters don't need a render: the native view shows them already.
 */
export interface Typing {
	/**
	 * Calls `tell`, which reports a typed text or a caret to the store. Returns true if the store has
	 * accepted the text `html` unchanged and no view needs a render.
	 */
	pass: (tell: () => void, html: string) => boolean;
	/**
	 * Returns the typed text with its selection if the store still has this text. The props of the last
	 * render may be older.
	 */
	read: () => Pick<NativeRichTextOwnProps, 'value' | 'selectionStart' | 'selectionEnd'> | undefined;
	/** Whether the store has exactly this text. */
	holds: (html: string) => boolean;
}

/** The props that a block sets on one of its texts and that reach the native text unchanged. */
export interface TextProps {
	value?: string | RichTextData;
	onChange: (html: string) => void;
	/** If undefined, all registered formats are allowed. */
	allowedFormats?: readonly string[];
	ref?: Ref<MarquetView | null>;
	tagName?: string;
	reversed?: boolean;
	start?: number;
	tagsToEliminate?: readonly string[];
	preserveWhiteSpace?: boolean;
	onBlur?: (event: MarquetBlurEvent) => void;
	/** Called when the user taps the text, which is no press of the views around it. On a phone only. */
	onTap?: () => void;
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
	/**
	 * `backgroundColor` is the colour behind the text. A caller that draws the background itself passes
	 * "transparent".
	 */
	style?: StyleProp<MarquetStyle> | MergedStyle;
}

/** The props of a text with those that connect it to the store. */
export interface NativeRichTextOwnProps extends TextProps {
	/** Set only while the selection is in this text, as is `selectionEnd`. */
	selectionStart?: number;
	selectionEnd?: number;
	onSelectionChange: (start: number, end: number) => void;
	/**
	 * Without `typing`, each typed letter is rendered at once, and if another person changes the text, the
	 * caret stays with the letters around it.
	 */
	typing?: Typing;
	onEnter?: (event: EnterEvent) => void;
	/** Called on Backspace at the start of the text, and on Delete at its end. */
	onDelete?: (event: DeleteEvent) => void;
	onPaste?: (event: PasteEvent) => void;
	/** Called when letters arrive for which there is no text any more. */
	onStray?: () => void;
	/** Makes the last change an undo step of its own. */
	__unstableOnCreateUndoLevel: () => void;
	/** Whether the selection is in this text. */
	__unstableIsSelected?: boolean;
	blockIsSelected?: boolean;
	/**
	 * Called when the block is selected without a caret position: whether the caret has to go to the end of
	 * the text.
	 */
	isCaretWantedAtEnd?: () => boolean;
	/**
	 * Called when the block is selected but this text isn't: whether the selection is in another text of the
	 * block.
	 */
	isCaretInBlock?: () => boolean;
	clearCurrentSelectionOnUnmount?: () => void;
	children?: (props: FieldChildrenProps) => ReactNode;
	clientId?: string;
	identifier?: string;
	lineHeight?: string | number;
}

/** The props of a text with those that come from the editor around it. */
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

import type { NativeSyntheticEvent, StyleProp, TextStyle } from 'react-native';

/**
 * The host's native rich-text view. Both sides may change the text at the same moment;
 * the event counter decides whose text stands:
 *
 * - The view stamps its change, selection and key events with a counter that grows with each.
 * - It takes the text of a `text` prop as its content when that carries no counter, or one
 *   above the last that it sent, and numbers its later events above the counter received.
 *   Any other text is older than what the user has typed since, and is ignored.
 * - Enter and the trigger characters are reported as keys and left untyped. Backspace and
 *   Delete are reported before they act, unless the handler prevents them.
 * - A paste is reported and never done.
 */
export interface MarquetText {
	/** The content and the root tag around it; on Android an empty field is an empty text. */
	text: string;
	eventCount?: number;
	/**
	 * Where the caret goes; null leaves it where it is. On Android the offsets leave out the line
	 * breaks that end a paragraph; those that the view reports count them.
	 */
	selection: MarquetSelection | null;
	linkTextColor?: string;
	/** The root tag. */
	tag?: string;
}

/** Offsets in characters; a line break and an inline object count as one each. */
export interface MarquetSelection {
	start: number;
	end: number;
}

export type MarquetFormat = 'bold' | 'italic' | 'strikethrough' | 'mark';

interface TextEventData {
	/** The content and the root tag around it. */
	text: string;
	eventCount: number;
}

export type MarquetChangeEvent = NativeSyntheticEvent<TextEventData>;

export type MarquetSelectionEvent = NativeSyntheticEvent<
	TextEventData & { selectionStart: number; selectionEnd: number }
>;

export type MarquetKeyEvent = NativeSyntheticEvent<{
	keyCode: number;
	shiftKey?: boolean;
	eventCount: number;
	/** Whether the view had already carried out the key when it reported it. */
	firedAfterTextChanged: boolean;
}> & { keyCode: number; shiftKey?: boolean };

export type MarquetPasteEvent = NativeSyntheticEvent<{
	pastedText: string;
	pastedHtml: string;
	/** Addresses, each usable as the source of an image. */
	files: string[];
}>;

export type MarquetFocusEvent = NativeSyntheticEvent<unknown>;
export type MarquetBlurEvent = NativeSyntheticEvent<{ text: string }>;

export interface MarquetSize {
	width: number;
	height: number;
}

export type MarquetStyle = TextStyle & {
	placeholderColor?: string;
	linkColor?: string;
	/** The theme's own colours, for views that must know what lies behind a transparent text. */
	baseColors?: { color?: { text?: string; background?: string } };
};

export interface MarquetAppearance {
	text: MarquetText;
	placeholder?: string;
	placeholderTextColor?: string;
	deleteEnter?: boolean;
	/** Characters that are reported as keys instead of typed. */
	triggerKeyCodes?: string[];
	/** Formats that the next typed character takes. */
	activeFormats?: MarquetFormat[];
	blockType?: { tag?: string };
	color?: string;
	maxImagesWidth?: number;
	fontFamily?: string;
	fontSize?: number;
	lineHeight?: number;
	fontWeight?: string;
	fontStyle?: string;
	textAlign?: string;
	minWidth?: number;
	maxWidth?: number;
	id?: string;
	disableAutocorrection?: boolean;
	accessibilityLabel?: string;
	disableEditingMenu?: boolean;
	isMultiline?: boolean;
	selectionColor?: string;
	blockUseDefaultFont?: boolean;
	style?: StyleProp<MarquetStyle>;
	testID?: string;
}

export interface MarquetViewProps extends MarquetAppearance {
	onChange?: (event: MarquetChangeEvent) => void;
	onSelectionChange?: (
		start: number,
		end: number,
		text: string,
		event: MarquetSelectionEvent,
	) => void;
	onKeyDown?: (event: MarquetKeyEvent) => void;
	onPaste?: (event: MarquetPasteEvent) => void;
	onFocus?: (event: MarquetFocusEvent) => void;
	onBlur?: (event: MarquetBlurEvent) => void;
	onContentSizeChange?: (size: MarquetSize) => void;
}

/** The native component under `MarquetView`, registered as "Marquet": all its data travels in events. */
export interface NativeMarquetProps extends Omit<
	MarquetViewProps,
	'onSelectionChange' | 'onContentSizeChange' | 'onKeyDown'
> {
	onSelectionChange?: (event: MarquetSelectionEvent) => void;
	onContentSizeChange?: (event: NativeSyntheticEvent<{ contentSize: MarquetSize }>) => void;
	onKeyDown?: (event: NativeSyntheticEvent<MarquetKeyEvent['nativeEvent']>) => void;
}

/** The commands that the native component takes. */
export interface NativeMarquetCommands<View> {
	focus(view: View): void;
	blur(view: View): void;
	markFormatting(view: View, color: string): void;
	removeMarkFormatting(view: View): void;
}

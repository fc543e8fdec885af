/**
 * The host's native rich-text view, for React Native's codegen. The editor and the user may change the text
 * at the same moment. The event counter then decides which text is kept:
 *
 * - The view puts a counter in its change, selection and key events, and raises the counter with each event.
 * - The view takes the text of the `text` prop as its content if that text has no `eventCount`, or one above
 *   the counter of the last event. Later events continue counting from that `eventCount`. Any other text is
 *   older than what the user has typed since, and must be ignored.
 * - With each of these events and with `onBlur`, the view returns the `number` of the text that it took last.
 *   So the editor knows which text the event is about. If a view doesn't do this, the editor has to find out,
 *   on iOS by a guess, and users who type fast may lose a letter.
 * - While the view takes a text, its caret may pass through other positions. If the view reports these, it
 *   must also report the final position of the caret in the same moment.
 * - The view looks at `text` only if one of its fields has changed, including `number`. The same `text` may
 *   come again because another prop has changed. Taking it again would remove what the user has typed
 *   meanwhile.
 * - Enter and the trigger characters are reported as keys and not typed. Backspace and Delete are reported
 *   and carried out: events go one way, and no handler can prevent anything.
 * - A paste is reported, but the view doesn't insert anything.
 * - The layout never measures the view. The view gets its height only by reporting `onContentSizeChange`, and
 *   the label of a button also its width.
 * - The view takes the focus only when the user taps it and by the command `focus`. When a focused view is
 *   removed, Android offers the focus to the first text on the screen, and the caret would jump into the
 *   title. To prevent this, let a view around the editor take the focus.
 * - A long press on a view without the focus drags its block. On Android, the view has to ignore such a press:
 *   its own long press comes first, selects a word and ends the drag before it begins.
 *
 * The text is HTML. The editor writes `strong`, `em`, `s`, `a`, `mark`, `br` and `img`, and a stored post may
 * contain any other element, attribute or comment:
 *
 * - Markup that the user doesn't edit must come back unchanged and in its place, whether the view knows it or
 *   not. An element that an edit has emptied is removed.
 * - The only character references in a text for the view are `&amp;` and `&lt;`. The view may report any.
 * - Each space counts. A line break is a `br`.
 *
 * `marquet-texts.json` has cases with which to test a view: typing `typed` at the offset `at` must turn
 * `given` into `reported`.
 */
import type * as React from 'react';
import {
	type CodegenTypes,
	type ColorValue,
	type HostComponent,
	codegenNativeCommands,
	codegenNativeComponent,
} from 'react-native';

import type { ViewProps } from './view-props';

/**
 * Offsets in UTF-16 units: most emoji count as two. A line break and an inline object, such as a picture,
 * count as one. Content that shows nothing doesn't count: a comment, an empty element such as the target of a
 * link, a script, a possible line break (`wbr`).
 */
export interface NativeSelection {
	start?: CodegenTypes.WithDefault<CodegenTypes.Int32, -1>;
	end?: CodegenTypes.WithDefault<CodegenTypes.Int32, -1>;
}

/**
 * In the code that codegen writes for iOS, absent fields are -1. On Android, the map doesn't contain them:
 * check `hasKey` first.
 */
export interface NativeText {
	/**
	 * The content with the root tag around it. On Android, the text of an empty field is empty, without the
	 * tag.
	 */
	text: string;
	eventCount?: CodegenTypes.WithDefault<CodegenTypes.Int32, -1>;
	/**
	 * The number of the text. It's at least 1 and increases with each text that the view has to take. A new
	 * view's first text has a higher number than all texts that other views were sent before.
	 */
	number?: CodegenTypes.WithDefault<CodegenTypes.Int32, -1>;
	/**
	 * The new position of the caret. Without a selection, the caret stays where it is. On Android, these
	 * offsets leave out the line breaks that end a paragraph, while the offsets that the view reports include
	 * them.
	 */
	selection?: NativeSelection;
	/** A colour with six digits, such as "#016087". */
	linkTextColor?: string;
	/** The name of the root tag. */
	tag?: string;
}

export interface ChangeData {
	/** The content with the root tag around it. */
	text: string;
	eventCount: CodegenTypes.Int32;
	/** The `number` of the text that the view took last. The other events have the same field. */
	number?: CodegenTypes.Int32;
}

export interface SelectionData {
	text: string;
	eventCount: CodegenTypes.Int32;
	selectionStart: CodegenTypes.Int32;
	selectionEnd: CodegenTypes.Int32;
	number?: CodegenTypes.Int32;
}

export interface KeyData {
	/** 8 for Backspace, 46 for Delete, 13 for Enter, or the code of a trigger character. */
	keyCode: CodegenTypes.Int32;
	shiftKey?: boolean;
	eventCount: CodegenTypes.Int32;
	/** Whether the view had already carried out the key when the event was sent. */
	firedAfterTextChanged: boolean;
	number?: CodegenTypes.Int32;
}

export interface PasteData {
	pastedText: string;
	pastedHtml: string;
	/** The addresses of pasted files, each usable as the source of an image. */
	files: string[];
}

export interface BlurData {
	text: string;
	number?: CodegenTypes.Int32;
}

export interface SizeData {
	/**
	 * The size in points, like all sizes here, so Android has to convert its pixels. The height includes the
	 * view's padding. The width is that of the view. If there is a `minWidth`, it is instead the width that the
	 * text needs to stand in one line, because a button is as wide as its label.
	 */
	contentSize: { width: CodegenTypes.Float; height: CodegenTypes.Float };
}

export interface NativeProps extends ViewProps {
	text: NativeText;
	placeholder?: string;
	placeholderTextColor?: ColorValue;
	/** Characters that are reported as keys instead of being typed. */
	triggerKeyCodes?: string[];
	/** The formats for the next typed character: "bold", "italic", "strikethrough", "mark". */
	activeFormats?: string[];
	color?: ColorValue;
	/** The greatest width of a picture within the text. */
	maxImagesWidth?: CodegenTypes.Float;
	fontFamily?: string;
	/**
	 * The generated code reads 0 if a size is absent. The view then uses its own size. A heading for which
	 * nobody has chosen a size comes with 16, like any text. It's the view that makes it larger and bold, by
	 * its `tag`.
	 */
	fontSize?: CodegenTypes.Float;
	/** The line height, as a multiple of the height of the font's line. */
	lineHeight?: CodegenTypes.Float;
	fontWeight?: string;
	fontStyle?: string;
	textAlign?: string;
	minWidth?: CodegenTypes.Float;
	maxWidth?: CodegenTypes.Float;
	disableAutocorrection?: boolean;
	disableEditingMenu?: boolean;
	selectionColor?: ColorValue;
	/** Whether, on iOS, the font of the tag has priority over `fontFamily`, as for a heading. */
	blockUseDefaultFont?: boolean;

	/**
	 * Existing hosts read these four props, but a new view can ignore them. `deleteEnter` is always true,
	 * because the editor breaks lines by itself. Any text may have several lines, and `text` contains the tag
	 * too.
	 */
	deleteEnter?: boolean;
	isMultiline?: boolean;
	blockType?: { tag?: string };
	id?: string;

	onChange?: CodegenTypes.BubblingEventHandler<ChangeData>;
	/** On Android, view managers send `onFocus` and `onBlur` by themselves, `onBlur` without a text. */
	onFocus?: CodegenTypes.BubblingEventHandler<null>;
	onBlur?: CodegenTypes.BubblingEventHandler<BlurData>;
	onKeyDown?: CodegenTypes.BubblingEventHandler<KeyData>;
	onSelectionChange?: CodegenTypes.DirectEventHandler<SelectionData>;
	onPaste?: CodegenTypes.DirectEventHandler<PasteData>;
	onContentSizeChange?: CodegenTypes.DirectEventHandler<SizeData>;
}

type Marquet = HostComponent<NativeProps>;

interface NativeCommands {
	/**
	 * `focus` and `blur` must send `onFocus` and `onBlur`, as a touch does, because the editor learns of the
	 * focus only by these events. On Android, both commands may come before the view is on the screen, and
	 * `focus` has to wait for that.
	 */
	focus(view: React.ElementRef<Marquet>): void;
	blur(view: React.ElementRef<Marquet>): void;
	/** Sets the colour of the text that is typed next at a collapsed caret. */
	markFormatting(view: React.ElementRef<Marquet>, color: string): void;
	removeMarkFormatting(view: React.ElementRef<Marquet>): void;
}

export const Commands = codegenNativeCommands<NativeCommands>({
	supportedCommands: ['focus', 'blur', 'markFormatting', 'removeMarkFormatting'],
});

export default codegenNativeComponent<NativeProps>('Marquet');

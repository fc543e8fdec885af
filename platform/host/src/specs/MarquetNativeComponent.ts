/**
 * The host's native rich-text view, for React Native's codegen. Both sides may change the text at the
 * same moment; the event counter decides whose text stands:
 *
 * - The view stamps its change, selection and key events with a counter that grows with each.
 * - It takes the text of a `text` prop as its content when that carries no counter, or one
 *   above the last that it sent, and numbers its later events above the counter received.
 *   Any other text is older than what the user has typed since, and is ignored.
 * - It gives back the `number` of the text that it took last with each of these events, and with `onBlur`: so the
 *   editor knows which text they edit. Of a view that doesn't it has to find that out, and on iOS to guess it: then who
 *   types fast may lose a letter.
 * - While it takes a text, its caret may pass other places. If it tells of them, it also tells in the same moment where
 *   the caret then is.
 * - It looks at `text` only when one of its fields has changed, `number` among them. The same one, handed over again
 *   with another property, would take back what was typed meanwhile.
 * - Enter and the trigger characters are reported as keys and left untyped. Backspace and Delete
 *   are reported and carried out: events go one way, and no handler can prevent anything.
 * - A paste is reported and never done.
 * - The layout never measures the view. It has a height only by its own `onContentSizeChange`.
 * - It takes the focus by the user's hand and by `focus` alone. Android offers that of a view that goes to the first
 *   text of the screen, and the caret would jump into the title: let a view around the editor take it.
 *
 * A text is HTML. The editor writes `strong`, `em`, `s`, `a`, `mark`, `br` and `img`, and a stored post may hold
 * any other element, attribute or comment:
 *
 * - What nobody edits comes back as it came, known to the view or not, and in its place. What an edit has
 *   emptied goes with it.
 * - Of character references, the view is given `&amp;` and `&lt;` alone. It may report any.
 * - Each space counts. A line break is a `br`.
 *
 * `marquet-texts.json` has texts to try a view with: `typed` at the offset `at` makes `reported` of `given`.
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
 * Offsets in UTF-16 units, of which most emoji have two; a line break and an inline object, such as a
 * picture, have one. What shows nothing has none: a comment, an element with nothing in it such as the
 * target of a link, a script, a possible line break (`wbr`).
 */
export interface NativeSelection {
	start?: CodegenTypes.WithDefault<CodegenTypes.Int32, -1>;
	end?: CodegenTypes.WithDefault<CodegenTypes.Int32, -1>;
}

/**
 * Absent fields are -1 in what codegen makes for iOS. On Android the map comes as it is and lacks them: ask
 * `hasKey` first.
 */
export interface NativeText {
	/** The content and the root tag around it; on Android an empty field is an empty text. */
	text: string;
	eventCount?: CodegenTypes.WithDefault<CodegenTypes.Int32, -1>;
	/** From 1 on, one more with each text that the view has to take. */
	number?: CodegenTypes.WithDefault<CodegenTypes.Int32, -1>;
	/**
	 * Where the caret goes; without one it stays. On Android the offsets leave out the line
	 * breaks that end a paragraph; those that the view reports count them.
	 */
	selection?: NativeSelection;
	/** A colour as CSS writes it. */
	linkTextColor?: string;
	/** The root tag. */
	tag?: string;
}

export interface ChangeData {
	/** The content and the root tag around it. */
	text: string;
	eventCount: CodegenTypes.Int32;
	/** That of the text that the view took last, here and below. */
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
	/** 8 Backspace, 46 Delete, 13 Enter, or the code of a trigger character. */
	keyCode: CodegenTypes.Int32;
	shiftKey?: boolean;
	eventCount: CodegenTypes.Int32;
	/** Whether the view had already carried out the key when it reported it. */
	firedAfterTextChanged: boolean;
	number?: CodegenTypes.Int32;
}

export interface PasteData {
	pastedText: string;
	pastedHtml: string;
	/** Addresses, each usable as the source of an image. */
	files: string[];
}

export interface BlurData {
	text: string;
	number?: CodegenTypes.Int32;
}

export interface SizeData {
	/** In points, as are all sizes here; Android measures in pixels. The height includes the view's padding. */
	contentSize: { width: CodegenTypes.Float; height: CodegenTypes.Float };
}

export interface NativeProps extends ViewProps {
	text: NativeText;
	placeholder?: string;
	placeholderTextColor?: ColorValue;
	/** Characters that are reported as keys instead of typed. */
	triggerKeyCodes?: string[];
	/** Formats that the next typed character takes: "bold", "italic", "strikethrough", "mark". */
	activeFormats?: string[];
	color?: ColorValue;
	/** For pictures within the text. */
	maxImagesWidth?: CodegenTypes.Float;
	fontFamily?: string;
	/** Generated code reads 0 where a size is absent: the view then takes its own. */
	fontSize?: CodegenTypes.Float;
	/** A multiple of the font's line. */
	lineHeight?: CodegenTypes.Float;
	fontWeight?: string;
	fontStyle?: string;
	textAlign?: string;
	minWidth?: CodegenTypes.Float;
	maxWidth?: CodegenTypes.Float;
	disableAutocorrection?: boolean;
	disableEditingMenu?: boolean;
	selectionColor?: ColorValue;
	/** On iOS, the font of the tag goes before `fontFamily`, as for a heading. */
	blockUseDefaultFont?: boolean;

	/**
	 * Hosts in the field read these; a new view can do without. `deleteEnter` is always true, as the editor breaks lines
	 * by itself, any text may have several lines, and `text` has the tag too.
	 */
	deleteEnter?: boolean;
	isMultiline?: boolean;
	blockType?: { tag?: string };
	id?: string;

	onChange?: CodegenTypes.BubblingEventHandler<ChangeData>;
	/** Android's view managers send this and `onBlur` by themselves, the latter without a text. */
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
	 * These two send `onFocus` and `onBlur`, as a finger would: only by those the editor knows. On Android both may
	 * come before the view is on the screen, and `focus` has to wait for that.
	 */
	focus(view: React.ElementRef<Marquet>): void;
	blur(view: React.ElementRef<Marquet>): void;
	/** Colours what is typed next at a collapsed caret. */
	markFormatting(view: React.ElementRef<Marquet>, color: string): void;
	removeMarkFormatting(view: React.ElementRef<Marquet>): void;
}

export const Commands = codegenNativeCommands<NativeCommands>({
	supportedCommands: ['focus', 'blur', 'markFormatting', 'removeMarkFormatting'],
});

export default codegenNativeComponent<NativeProps>('Marquet');

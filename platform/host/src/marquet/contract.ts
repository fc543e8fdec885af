/** The types of the rich-text view as the editor uses it. They are based on the spec of the native component. */
import type { NativeSyntheticEvent, StyleProp, TextStyle } from 'react-native';

import type * as Spec from '../specs/MarquetNativeComponent';
import type { ViewProps } from '../specs/view-props';

export type MarquetSelection = Record<keyof Spec.NativeSelection, number>;

export interface MarquetText extends Omit<Spec.NativeText, 'selection'> {
	eventCount?: number;
	number?: number;
	/** The new selection. If it's null or undefined, the caret stays where it is. */
	selection?: MarquetSelection | null;
}

export type MarquetFormat = 'bold' | 'italic' | 'strikethrough' | 'mark';
export type MarquetSize = Spec.SizeData['contentSize'];

export type MarquetChangeEvent = NativeSyntheticEvent<Spec.ChangeData>;
export type MarquetSelectionEvent = NativeSyntheticEvent<Spec.SelectionData>;
export type MarquetKeyEvent = NativeSyntheticEvent<Spec.KeyData> &
	Pick<Spec.KeyData, 'keyCode' | 'shiftKey'> & {
		/** The name of the key, such as "Enter", if it has one. */
		key?: string;
	};
export type MarquetPasteEvent = NativeSyntheticEvent<Spec.PasteData>;
export type MarquetFocusEvent = NativeSyntheticEvent<unknown>;
export type MarquetBlurEvent = NativeSyntheticEvent<Spec.BlurData>;

/**
 * The style of a text. The properties that `TextStyle` lacks are for the editor's own views, and aren't sent
 * to the native view.
 */
export type MarquetStyle = TextStyle & {
	placeholderColor?: string;
	linkColor?: string;
	/** The colours of the theme, for views that need to know the colour behind a transparent text. */
	baseColors?: { color?: { text?: string; background?: string } };
};

type Handler = Extract<keyof Spec.NativeProps, `on${string}`>;

export interface MarquetAppearance
	extends
		Omit<Spec.NativeProps, keyof ViewProps | Handler | 'text'>,
		Pick<ViewProps, 'id' | 'accessibilityLabel' | 'testID'> {
	text: MarquetText;
	activeFormats?: MarquetFormat[];
	color?: string;
	placeholderTextColor?: string;
	selectionColor?: string;
	style?: StyleProp<MarquetStyle>;
}

/** What a keystroke does at the caret. */
export interface Stroke {
	readonly typed: string;
	/** The letters before the caret that are deleted first. */
	readonly deleted: string;
	/** Whether the selected text is deleted first, too. */
	readonly replacesSelection?: boolean;
}

/** Applies input to one text, even if the view of another text has reported this input. */
export interface Writer {
	write(stroke: Stroke): void;
	press(event: MarquetKeyEvent): void;
	paste(event: MarquetPasteEvent): void;
}

export interface MarquetViewProps extends MarquetAppearance {
	writer?: Writer;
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
	/** Called when the user has tapped the text, on a phone only. */
	onTap?: () => void;
	onContentSizeChange?: (size: MarquetSize) => void;
}

/** The props that `MarquetView` passes to the native component. */
export interface NativeMarquetProps extends Omit<
	MarquetViewProps,
	'onSelectionChange' | 'onContentSizeChange' | 'onKeyDown' | 'onTap' | 'writer'
> {
	onSelectionChange?: (event: MarquetSelectionEvent) => void;
	onContentSizeChange?: (event: NativeSyntheticEvent<Spec.SizeData>) => void;
	onKeyDown?: (event: NativeSyntheticEvent<Spec.KeyData>) => void;
}

/** The rich-text view as the editor uses it, in the terms of its spec. */
import type { NativeSyntheticEvent, StyleProp, TextStyle } from 'react-native';

import type * as Spec from '../specs/MarquetNativeComponent';
import type { ViewProps } from '../specs/view-props';

export type MarquetSelection = Record<keyof Spec.NativeSelection, number>;

export interface MarquetText extends Omit<Spec.NativeText, 'selection'> {
	eventCount?: number;
	number?: number;
	/** Null, or none, leaves the caret where it is. */
	selection?: MarquetSelection | null;
}

export type MarquetFormat = 'bold' | 'italic' | 'strikethrough' | 'mark';
export type MarquetSize = Spec.SizeData['contentSize'];

export type MarquetChangeEvent = NativeSyntheticEvent<Spec.ChangeData>;
export type MarquetSelectionEvent = NativeSyntheticEvent<Spec.SelectionData>;
export type MarquetKeyEvent = NativeSyntheticEvent<Spec.KeyData> &
	Pick<Spec.KeyData, 'keyCode' | 'shiftKey'> & {
		/** Its name, where it has one. */
		key?: string;
	};
export type MarquetPasteEvent = NativeSyntheticEvent<Spec.PasteData>;
export type MarquetFocusEvent = NativeSyntheticEvent<unknown>;
export type MarquetBlurEvent = NativeSyntheticEvent<Spec.BlurData>;

/** With notes for the editor's own views, which never reach the native one. */
export type MarquetStyle = TextStyle & {
	placeholderColor?: string;
	linkColor?: string;
	/** The theme's own colours, for views that must know what lies behind a transparent text. */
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

/** What a key does at the caret. */
export interface Stroke {
	readonly typed: string;
	/** These letters before the caret go first. */
	readonly deleted: string;
	/** So does what is selected. */
	readonly replacesSelection?: boolean;
}

/** Does in one text what was meant for it, though another's view told of it. */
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
	onContentSizeChange?: (size: MarquetSize) => void;
}

/** What the native component under `MarquetView` gets from it. */
export interface NativeMarquetProps extends Omit<
	MarquetViewProps,
	'onSelectionChange' | 'onContentSizeChange' | 'onKeyDown' | 'writer'
> {
	onSelectionChange?: (event: MarquetSelectionEvent) => void;
	onContentSizeChange?: (event: NativeSyntheticEvent<Spec.SizeData>) => void;
	onKeyDown?: (event: NativeSyntheticEvent<Spec.KeyData>) => void;
}

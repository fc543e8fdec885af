import { toPageFont } from '@veltrane/rich-text/marquet/browser';
import { createContext, createElement, useContext } from 'react';
import {
	Dimensions,
	I18nManager,
	PixelRatio,
	StyleSheet,
	Text as WebText,
	TextInput as WebTextInput,
	type StyleProp,
	type TextInputProps,
	type TextProps,
	type TextStyle,
} from 'react-native-web';

import { passOnShortcut } from './shortcuts';

const USUAL_SIZE = 14;

let textScale = 1;

export function setTextScale(scale: number): void {
	textScale = scale;
	const getDimensions = Dimensions.get.bind(Dimensions);
	Object.assign(PixelRatio, { getFontScale: () => scale });
	Object.assign(Dimensions, {
		get: (name: 'window' | 'screen') => ({ ...getDimensions(name), fontScale: scale }),
	});
}

interface Scaling {
	allowFontScaling?: boolean;
	maxFontSizeMultiplier?: number | null;
	style?: StyleProp<TextStyle>;
}

/** The style in the reader's size; text without a size of its own takes `inherited`. */
function scaled(
	{ allowFontScaling = true, maxFontSizeMultiplier, style }: Scaling,
	inherited: number | undefined,
): StyleProp<TextStyle> {
	const scale = Math.min(textScale, maxFontSizeMultiplier || Infinity);
	if (scale === 1 || !allowFontScaling) return style;
	const { fontSize = inherited, lineHeight } = StyleSheet.flatten(style) ?? {};
	return [
		style,
		fontSize !== undefined && { fontSize: fontSize * scale },
		lineHeight !== undefined && { lineHeight: lineHeight * scale },
	];
}

type Sides = { readonly [side in NonNullable<TextStyle['textAlign']>]?: 'left' | 'right' };

/** A phone's text begins on the side where the screen does, whatever its letters are. */
const SIDES_OF_FIELDS: Sides = { auto: 'right' };
/** In all but fields it calls that side left. */
const SIDES_OF_TEXTS: Sides = { ...SIDES_OF_FIELDS, left: 'right', right: 'left' };

function inPage(style: StyleProp<TextStyle>, sidesFromRight: Sides): TextStyle {
	const { fontFamily, textAlign = 'auto' } = StyleSheet.flatten(style) ?? {};
	return {
		...(fontFamily && { fontFamily: toPageFont(fontFamily) }),
		...(I18nManager.isRTL && { textAlign: sidesFromRight[textAlign] ?? textAlign }),
	};
}

const IsInText = createContext(false);

export function Text(props: TextProps) {
	const isInText = useContext(IsInText);
	const style = [
		scaled(props, isInText ? undefined : USUAL_SIZE),
		inPage(props.style, SIDES_OF_TEXTS),
	];
	const text = createElement(WebText, { ...props, style });
	return isInText || textScale === 1 ? text : <IsInText value={true}>{text}</IsInText>;
}

function focusedInput() {
	const { activeElement } = document;
	return activeElement?.matches('input, textarea') ? activeElement : null;
}

export const TextInput = Object.assign(
	(props: TextInputProps) =>
		createElement(WebTextInput, {
			...props,
			// A page's own field for addresses calls one without its scheme invalid.
			...(props.keyboardType === 'url' && { keyboardType: 'default' }),
			// A browser takes an empty field's placeholder as written from left to right.
			...(I18nManager.isRTL && !props.value && { dir: 'rtl' }),
			onKeyPress(event) {
				props.onKeyPress?.(event);
				passOnShortcut(event.nativeEvent as unknown as KeyboardEvent);
			},
			// A phone's field is as high as its lines.
			style: [
				// Phones mark the field that is typed into by its caret alone.
				{ outlineStyle: 'none' } as unknown as TextStyle,
				props.multiline && ({ fieldSizing: 'content' } as TextStyle),
				scaled(props, USUAL_SIZE),
				inPage(props.style, SIDES_OF_FIELDS),
			],
		}),
	{ State: Object.assign(WebTextInput.State, { currentlyFocusedInput: focusedInput }) },
);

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

/** Scales the style by the user's text size. A text without a font size of its own has the size `inherited`. */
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

/**
 * How a text field is aligned on a right-to-left phone: by default to the right, whatever script its text
 * has.
 */
const SIDES_OF_FIELDS: Sides = { auto: 'right' };
/** How all other texts are aligned on a right-to-left phone, where "left" and "right" are swapped for them. */
const SIDES_OF_TEXTS: Sides = { ...SIDES_OF_FIELDS, left: 'right', right: 'left' };

function inPage(style: StyleProp<TextStyle>, sidesFromRight: Sides): TextStyle {
	const { fontFamily, textAlign = 'auto' } = StyleSheet.flatten(style) ?? {};
	return {
		...(fontFamily && { fontFamily: toPageFont(fontFamily) }),
		...(I18nManager.isRTL && { textAlign: sidesFromRight[textAlign] ?? textAlign }),
	};
}

/**
 * Gives a text in the post's font lines as high as those of the page's rich-text view. That counts them by the
 * font size, and a phone by the font's line, which is 1.2 times as high.
 */
function inPost(style: StyleProp<TextStyle>): TextStyle {
	const { fontFamily, lineHeight } = StyleSheet.flatten(style) ?? {};
	return fontFamily ? ({ lineHeight: lineHeight ? lineHeight / 1.2 : '1.5' } as TextStyle) : {};
}

const IsInText = createContext(false);

export function Text(props: TextProps) {
	const isInText = useContext(IsInText);
	const own = scaled(props, isInText ? undefined : USUAL_SIZE);
	const style = [own, inPage(own, SIDES_OF_TEXTS), inPost(own)];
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
			// The browser's field type for addresses would reject an address without a scheme.
			...(props.keyboardType === 'url' && { keyboardType: 'default' }),
			// The browser would otherwise align the placeholder of an empty field to the left.
			...(I18nManager.isRTL && !props.value && { dir: 'rtl' }),
			onKeyPress(event) {
				props.onKeyPress?.(event);
				passOnShortcut(event.nativeEvent as unknown as KeyboardEvent);
			},
			// On a phone, a text field grows with its lines.
			style: [
				// Phones mark the focused field only by its caret.
				{ outlineStyle: 'none' } as unknown as TextStyle,
				props.multiline && ({ fieldSizing: 'content' } as TextStyle),
				scaled(props, USUAL_SIZE),
				inPage(props.style, SIDES_OF_FIELDS),
			],
		}),
	{ State: Object.assign(WebTextInput.State, { currentlyFocusedInput: focusedInput }) },
);

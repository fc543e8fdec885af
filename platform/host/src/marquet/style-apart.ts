import { StyleSheet } from 'react-native';

import type { MarquetAppearance } from './contract';

/**
 * The appearance with a style that holds no key which is also a property. A phone pours both into
 * one list, in which the later entry wins, even an undefined one. The colour, font and sizes of
 * the text are those of the properties alone: a style has them as the theme wrote them, in any unit.
 */
export function withStyleApart<Props extends MarquetAppearance>(props: Props): Props {
	const {
		color: _color,
		fontFamily: _fontFamily,
		fontSize: _fontSize,
		lineHeight: _lineHeight,
		fontWeight,
		fontStyle,
		textAlign,
		minWidth,
		maxWidth,
		...style
	} = StyleSheet.flatten(props.style) ?? {};
	return {
		...props,
		fontWeight: props.fontWeight ?? fontWeight?.toString(),
		fontStyle: props.fontStyle ?? fontStyle,
		textAlign: props.textAlign ?? textAlign,
		minWidth: props.minWidth ?? minWidth,
		maxWidth: props.maxWidth ?? maxWidth,
		style,
	};
}

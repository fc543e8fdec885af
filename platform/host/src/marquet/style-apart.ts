import { StyleSheet } from 'react-native';

import type { MarquetAppearance } from './contract';

/**
 * Returns the props with a `style` that contains no key which is also a prop. On a phone, both are merged
 * into one list, in which the later entry wins, even if it's undefined. The text's colour, font and sizes
 * come from the props alone, because a style contains them as the theme has defined them, in any unit.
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

import { usePreferredColorScheme } from '@veltrane/compose';
import { StyleSheet } from 'react-native';
import type { ColorValue, StyleProp, ViewStyle } from 'react-native';
import type { SvgProps } from 'react-native-svg';
import { drawRoot } from './shapes';

/** The colours of a drawing without a tint, by colour scheme. */
export const INK = { light: '#2e4453', dark: '#fff' } as const;

/** Props that surrounding views pass to a drawing, but that don't change how it looks. */
interface PassedProps {
	isPressed?: boolean;
	colorScheme?: string;
	animated?: boolean;
	label?: string;
	className?: string;
	xmlns?: string;
	version?: string;
	xmlSpace?: string;
	role?: string;
}

export interface SVGProps extends Omit<SvgProps, 'style' | keyof PassedProps>, PassedProps {
	style?: StyleProp<ViewStyle & { fill?: ColorValue; color?: ColorValue }>;
}

const NO_STYLE: { fill?: undefined; color?: undefined } = {};

/**
 * The root of a drawing. The tint can be passed as `fill`, as `color` or as the `color` of `style`. A drawing
 * without a tint gets a colour that is visible in the current colour scheme.
 */
export function SVG({
	fill,
	color,
	style,
	isPressed: _isPressed,
	colorScheme: _colorScheme,
	animated: _animated,
	...rest
}: SVGProps) {
	const { fill: styleFill, color: styleColor, ...box } = StyleSheet.flatten(style) ?? NO_STYLE;
	const given = styleFill ?? fill;
	const paint = given === 'currentColor' ? undefined : given;
	const ink = INK[usePreferredColorScheme()];
	const tint = color ?? styleColor ?? (paint === 'none' ? undefined : paint) ?? ink;
	return drawRoot({
		...(rest as SvgProps),
		...(style && { style: box }),
		color: tint,
		fill: paint ?? tint,
	});
}

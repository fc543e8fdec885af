import { Defs, RadialGradient, Rect, Stop, SVG } from '@veltrane/drawing';
import { useId, useMemo } from 'react';
import type { ReactNode } from 'react';
import { processColor, StyleSheet, View } from 'react-native';
import { LinearGradient, type LinearGradientProps } from 'react-native-linear-gradient';

import {
	getColorLocations,
	getGradientAngle,
	getGradientBaseColors,
	getGradientColorGroup,
} from './color-stops';
import { toNativeColor } from '../parse-color';
import { DEFAULT_LINEAR_GRADIENT_ANGLE, getGradientType, gradients } from './gradient-text';

export interface GradientProps extends Partial<LinearGradientProps> {
	/** A CSS gradient. Without one, the component renders nothing, not even its children. */
	gradientValue?: string | null;
	children?: ReactNode;
}

/** Draws a CSS gradient behind its children. */
export function Gradient({ gradientValue: given, children, ...props }: GradientProps) {
	const gradientValue = given ?? '';
	const type = getGradientType(gradientValue);
	const stops = useMemo(() => getDrawnStops(gradientValue), [gradientValue]);
	if (!type) {
		return null;
	}
	if (!stops.colors.length) {
		return <View style={props.style}>{children}</View>;
	}
	if (type === gradients.radial) {
		return (
			<View style={[props.style, styles.clipping]}>
				<RadialFill {...stops} />
				{children}
			</View>
		);
	}
	return (
		<LinearGradient
			{...stops}
			useAngle
			angle={getGradientAngle(gradientValue) ?? DEFAULT_LINEAR_GRADIENT_ANGLE}
			angleCenter={MIDDLE}
			{...props}
		>
			{children}
		</LinearGradient>
	);
}

const MIDDLE = { x: 0.5, y: 0.5 };

interface DrawnStops {
	colors: string[];
	/** Absent if a position depends on the drawn size. The colours are then spaced evenly. */
	locations?: number[];
}

/**
 * Returns the stops as the native views accept them: at least two colours, and `transparent` for each colour
 * that only browsers know.
 */
function getDrawnStops(gradient: string): DrawnStops {
	const group = getGradientColorGroup(gradient);
	if (group.length === 1) {
		group.push(...group);
	}
	const locations = getColorLocations(group);
	return {
		colors: getGradientBaseColors(group).map((color) =>
			processColor(color) == null ? (toNativeColor(color) ?? 'transparent') : color,
		),
		locations: locations.some(Number.isNaN) ? undefined : locations,
	};
}

function RadialFill({ colors, locations }: DrawnStops) {
	const id = useId();
	return (
		<SVG width="100%" height="100%" style={StyleSheet.absoluteFill}>
			<Defs>
				<RadialGradient id={id} cx="50%" cy="50%" r="70%">
					{colors.map((color, index) => {
						const { opaque, opacity } = splitColor(color);
						return (
							<Stop
								key={index}
								offset={locations?.[index] ?? index / (colors.length - 1)}
								stopColor={opaque}
								stopOpacity={opacity}
							/>
						);
					})}
				</RadialGradient>
			</Defs>
			<Rect width="100%" height="100%" fill={`url(#${id})`} />
		</SVG>
	);
}

/** Separates a colour from its opacity, because native SVG stops ignore the opacity within `stopColor`. */
function splitColor(color: string) {
	const value = Number(processColor(color));
	return {
		opaque: `#${(value & 0xffffff).toString(16).padStart(6, '0')}`,
		opacity: (value >>> 24) / 0xff,
	};
}

const styles = StyleSheet.create({ clipping: { overflow: 'hidden' } });

import type { LinearGradientProps } from 'react-native-linear-gradient';
import { View } from 'react-native';

type Point = { x: number; y: number };

/**
 * Returns the direction from one point of the unit square to another, in degrees as CSS counts them:
 * clockwise from the top.
 */
const degrees = (start: Point, end: Point) =>
	(Math.atan2(end.x - start.x, start.y - end.y) * 180) / Math.PI;

/** Replaces `react-native-linear-gradient` by CSS gradients. */
export default function LinearGradient({
	colors,
	locations,
	start = { x: 0.5, y: 0 },
	end = { x: 0.5, y: 1 },
	useAngle,
	angle = 0,
	angleCenter: _angleCenter,
	style,
	...props
}: LinearGradientProps) {
	const stops = colors.map((color, index) => {
		const location = locations?.[index];
		return location === undefined ? String(color) : `${String(color)} ${location * 100}%`;
	});
	const direction = useAngle ? angle : degrees(start, end);
	const background = { backgroundImage: `linear-gradient(${direction}deg, ${stops.join(', ')})` };
	return <View {...props} style={[style, background as object]} />;
}

export { LinearGradient };

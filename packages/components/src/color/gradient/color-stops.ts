import { DIRECTIONAL_ORIENTATION_ANGLE_MAP, parseGradient, splitList } from './gradient-text';

/** A colour and where it stands, as CSS texts: "#fff" at "70%". */
export type StopPair = readonly [color: string, location: string];

/** The degrees at which a linear gradient is drawn; nothing for a side that CSS doesn't know. */
export function getGradientAngle(text: string): number | undefined {
	const [, degrees, side] = /linear-gradient\((?:(\d+)deg|to\s([^,]+))/.exec(text) ?? [];
	if (degrees) {
		return Number(degrees);
	}
	return side === undefined ? 180 : DIRECTIONAL_ORIENTATION_ANGLE_MAP[side];
}

/** The colours of all gradients in a text, with their places; colours without any stand evenly. */
export const getGradientColorGroup = (text: string): StopPair[] =>
	splitList(text).flatMap((layer) => {
		const stops = parseGradient(layer)?.colorStops ?? [];
		return stops.flatMap((stop, index) => readStop(stop, index / Math.max(1, stops.length - 1)));
	});

/** A colour, which may hold blanks in its parentheses, and what follows it. */
const STOP = /^([^\s(]+(?:\([^()]*(?:\([^()]*\)[^()]*)*\))?)\s*(.*)$/s;

function readStop(stop: string, evenly: number): StopPair[] {
	const [, color = '', places = ''] = STOP.exec(stop) ?? [];
	if (!color || /^[-+.\d]/.test(color)) {
		// A place where two colours meet halfway, without a colour of its own.
		return [];
	}
	const locations = places ? places.split(/\s+/) : [`${evenly * 100}%`];
	const compact = color.replace(/\s*([(),])\s*/g, '$1');
	return locations.map((location) => [compact, location]);
}

export const getGradientBaseColors = (group: readonly StopPair[]): string[] =>
	group.map(([color]) => color);

/** Where the colours stand, from 0 to 1; not a number for a place that depends on the size drawn. */
export const getColorLocations = (group: readonly StopPair[]): number[] =>
	group.map(([, location]) => Number(location.replace('%', '')) / 100);

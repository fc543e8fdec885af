import { DIRECTIONAL_ORIENTATION_ANGLE_MAP, parseGradient, splitList } from './gradient-text';

/** A colour and its position as CSS texts, such as "#fff" and "70%". */
export type StopPair = readonly [color: string, location: string];

/**
 * Returns the angle of a linear gradient in degrees, or undefined if CSS doesn't know the side that the
 * gradient names.
 */
export function getGradientAngle(text: string): number | undefined {
	const [, degrees, side] = /linear-gradient\((?:(\d+)deg|to\s([^,]+))/.exec(text) ?? [];
	if (degrees) {
		return Number(degrees);
	}
	return side === undefined ? 180 : DIRECTIONAL_ORIENTATION_ANGLE_MAP[side];
}

/**
 * Returns the colours of all gradients in a text with their positions. Colours without a position are spaced
 * evenly.
 */
export const getGradientColorGroup = (text: string): StopPair[] =>
	splitList(text).flatMap((layer) => {
		const stops = parseGradient(layer)?.colorStops ?? [];
		return stops.flatMap((stop, index) => readStop(stop, index / Math.max(1, stops.length - 1)));
	});

/** Matches a colour, which may contain blanks within its parentheses, and the text after the colour. */
const STOP = /^([^\s(]+(?:\([^()]*(?:\([^()]*\)[^()]*)*\))?)\s*(.*)$/s;

function readStop(stop: string, evenly: number): StopPair[] {
	const [, color = '', places = ''] = STOP.exec(stop) ?? [];
	if (!color || /^[-+.\d]/.test(color)) {
		// The stop is a colour hint: it says where two colours are mixed half and half, and has no colour of
		// its own.
		return [];
	}
	const locations = places ? places.split(/\s+/) : [`${evenly * 100}%`];
	const compact = color.replace(/\s*([(),])\s*/g, '$1');
	return locations.map((location) => [compact, location]);
}

export const getGradientBaseColors = (group: readonly StopPair[]): string[] =>
	group.map(([color]) => color);

/** Returns the positions of the colours from 0 to 1, or NaN for a position that depends on the drawn size. */
export const getColorLocations = (group: readonly StopPair[]): number[] =>
	group.map(([, location]) => Number(location.replace('%', '')) / 100);

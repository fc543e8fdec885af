/** The sizes that relative CSS lengths refer to, in points. */
export interface LengthContext {
	fontSize: number;
	lineHeight: number;
	/** The width of the window. */
	width: number;
	height: number;
	/** A percentage refers to the font size if the type is "font", and otherwise to the width of the window. */
	type: string;
}

/** The size of each unit in pixels. */
const PIXELS = new Map<string, number | ((context: LengthContext) => number)>([
	['px', 1],
	['pt', 96 / 72],
	['pc', 16],
	['in', 96],
	['cm', 96 / 2.54],
	['mm', 96 / 25.4],
	['Q', 96 / 101.6],
	['ch', 8],
	['ex', 7.15625],
	['em', ({ fontSize }) => fontSize],
	['rem', ({ fontSize }) => fontSize],
	['lh', ({ lineHeight }) => lineHeight],
	['vw', ({ width }) => width / 100],
	['vh', ({ height }) => height / 100],
	['vi', ({ height }) => height / 100],
	['vmin', ({ width, height }) => Math.min(width, height) / 100],
	['vmax', ({ width, height }) => Math.max(width, height) / 100],
	['%', ({ type, fontSize, width }) => (type === 'font' ? fontSize : width) / 100],
]);

/**
 * Returns the length in whole pixels, with halves rounded away from zero. Returns NaN if the size of the unit
 * isn't known.
 */
export function toPixels(amount: number, unit: string, context: LengthContext): number {
	const size = PIXELS.get(unit);
	const factor = typeof size === 'function' ? size(context) : size;
	return factor ? round(amount * factor) : NaN;
}

export const round = (value: number): number => Math.sign(value) * Math.round(Math.abs(value));

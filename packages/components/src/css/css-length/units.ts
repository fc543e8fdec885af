/** What relative lengths refer to, in points. */
export interface LengthContext {
	fontSize: number;
	lineHeight: number;
	/** The window's size. */
	width: number;
	height: number;
	/** A percentage is one of the font size for "font", and of the window's width for all else. */
	type: string;
}

/** How many pixels one of each unit has. */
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

/** The length in whole pixels, a half rounded away from zero; NaN for what has none. */
export function toPixels(amount: number, unit: string, context: LengthContext): number {
	const size = PIXELS.get(unit);
	const factor = typeof size === 'function' ? size(context) : size;
	return factor ? round(amount * factor) : NaN;
}

export const round = (value: number): number => Math.sign(value) * Math.round(Math.abs(value));

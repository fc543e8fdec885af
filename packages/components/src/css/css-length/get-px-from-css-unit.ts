import { evaluate } from './evaluate';
import { round } from './units';
import type { LengthContext } from './units';

export type LengthOptions = Partial<LengthContext>;

/**
 * Longer texts aren't evaluated. The limit also bounds how deep an expression can be nested; real lengths are
 * much shorter.
 */
const LONGEST = 1000;

/**
 * Converts a CSS length, or an expression of lengths, to pixels, such as "12px". Returns undefined if it
 * can't be calculated.
 */
export function convertCssUnit(
	value: unknown,
	{ fontSize = 16, lineHeight = 16, width = 375, height = 812, type = 'font' }: LengthOptions = {},
): string | undefined {
	let pixels = NaN;
	if (typeof value === 'number') {
		pixels = round(value);
	} else if (typeof value === 'string' && value.length <= LONGEST) {
		pixels = evaluate(value, { fontSize, lineHeight, width, height, type });
	}
	return Number.isFinite(pixels) ? `${pixels}px` : undefined;
}

const known = new Map<string, string>();

/** Like `convertCssUnit`, with cached results, because views need the same few lengths at every render. */
export function getPxFromCssUnit(value: unknown, options: LengthOptions = {}): string | undefined {
	const { fontSize, lineHeight, width, height, type } = options;
	const key = [value, fontSize, lineHeight, width, height, type].join('|');
	const answer = known.get(key) ?? convertCssUnit(value, options);
	if (answer !== undefined) {
		known.set(key, answer);
	}
	return answer;
}

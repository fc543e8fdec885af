import { evaluate } from './evaluate';
import { round } from './units';
import type { LengthContext } from './units';

export type LengthOptions = Partial<LengthContext>;

/** No length is written that long; it bounds the depth to which an expression can be nested. */
const LONGEST = 1000;

/** A CSS length, or an expression of lengths, as "12px"; nothing for what can't be told. */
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

/** `convertCssUnit` that remembers its answers: views ask for the same few lengths while drawing. */
export function getPxFromCssUnit(value: unknown, options: LengthOptions = {}): string | undefined {
	const { fontSize, lineHeight, width, height, type } = options;
	const key = [value, fontSize, lineHeight, width, height, type].join('|');
	const answer = known.get(key) ?? convertCssUnit(value, options);
	if (answer !== undefined) {
		known.set(key, answer);
	}
	return answer;
}

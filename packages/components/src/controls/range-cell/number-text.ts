const DIGIT = /\p{Nd}/u;

/** Replaces the digits of all scripts by 0 to 9. The ten digits of each script have consecutive code points. */
export const toLatinDigits = (text: string): string =>
	text.replace(/\p{Nd}/gu, (digit) => {
		const code = digit.codePointAt(0)!;
		let value = 0;
		while (DIGIT.test(String.fromCodePoint(code - value - 1))) value++;
		return String(value % 10);
	});

/**
 * Returns the part of a typed text that belongs to a number. A comma, also an Arabic one, may be the decimal
 * point.
 */
export function removeNonDigit(text: string, decimalNum = 0): string {
	const pattern = decimalNum > 0 ? /^\d+\.?,?\d*/ : /\d+/;
	return pattern.exec(toLatinDigits(text).replace('٫', ','))?.[0] ?? '';
}

/**
 * Reads the number at the start of a text and rounds it to `decimalNum` decimals. Returns NaN if there is no
 * number.
 */
export const toFixed = (value: number | string, decimalNum = 0): number =>
	Number(parseFloat(String(value).replace(',', '.')).toFixed(Math.max(0, decimalNum)));

/** Limits the value to its bounds. Returns the lower bound for NaN. */
export const clamp = (value: number, min = 0, max = Infinity): number =>
	Number.isNaN(value) ? min : Math.min(Math.max(value, min), max);

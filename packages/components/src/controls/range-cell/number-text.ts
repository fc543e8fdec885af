const DIGIT = /\p{Nd}/u;

/** The text with the digits of any script as 0 to 9. Each script has its ten in a row. */
export const toLatinDigits = (text: string): string =>
	text.replace(/\p{Nd}/gu, (digit) => {
		const code = digit.codePointAt(0)!;
		let value = 0;
		while (DIGIT.test(String.fromCodePoint(code - value - 1))) value++;
		return String(value % 10);
	});

/** What of a typed text belongs to a number; a comma, also an Arabic one, may stand for the decimal point. */
export function removeNonDigit(text: string, decimalNum = 0): string {
	const pattern = decimalNum > 0 ? /^\d+\.?,?\d*/ : /\d+/;
	return pattern.exec(toLatinDigits(text).replace('٫', ','))?.[0] ?? '';
}

/** The value with so many decimal places, read from the start of a text; NaN where there is none. */
export const toFixed = (value: number | string, decimalNum = 0): number =>
	Number(parseFloat(String(value).replace(',', '.')).toFixed(Math.max(0, decimalNum)));

/** The value within its bounds; the lower one in place of none. */
export const clamp = (value: number, min = 0, max = Infinity): number =>
	Number.isNaN(value) ? min : Math.min(Math.max(value, min), max);

// Encodes host names of any script in ASCII, which servers require, by Punycode (RFC 3492). The phone's
// script engine has no function for this.
const DIGITS = 'abcdefghijklmnopqrstuvwxyz0123456789';
const BASE = DIGITS.length;
const MOST = 26;

/**
 * Returns the bias for the next number, which sets how soon its digits reach the high thresholds.
 * The first delta of a label is usually large, so it is damped by 700 instead of 2.
 */
function adapt(delta: number, count: number, isFirst: boolean): number {
	let left = Math.floor(delta / (isFirst ? 700 : 2));
	left += Math.floor(left / count);
	let bias = 0;
	while (left > ((BASE - 1) * MOST) / 2) {
		left = Math.floor(left / (BASE - 1));
		bias += BASE;
	}
	return bias + Math.floor((BASE * left) / (left + 38));
}

/**
 * Writes a number with the least significant digit first. A digit below its threshold ends the
 * number, so no separator is needed. With bias 72, 124 gives "t" (1 + 123 % 35 = 19), then "d" for
 * the remaining 3, then "a" for 0. A label "ü" thus becomes "xn--tda".
 */
function writeNumber(number: number, bias: number): string {
	let digits = '';
	for (let weight = BASE; ; weight += BASE) {
		const threshold = Math.min(Math.max(weight - bias, 1), MOST);
		if (number < threshold) return digits + DIGITS[number];
		const rest = number - threshold;
		digits += DIGITS[threshold + (rest % (BASE - threshold))];
		number = Math.floor(rest / (BASE - threshold));
	}
}

function encodeLabel(label: string): string {
	// Splits by code point, so that an emoji counts as one letter and not as two surrogates.
	const points = Array.from(label, (letter) => letter.codePointAt(0)!);
	const plain = points.filter((point) => point < 128);
	if (plain.length === points.length) return label;
	let encoded = plain.length > 0 ? `${String.fromCodePoint(...plain)}-` : '';
	let [written, latest, delta, bias] = [plain.length, 128, 0, 72];
	while (written < points.length) {
		const next = Math.min(...points.filter((point) => point >= latest));
		// Each code point that is skipped could have stood at `written + 1` positions, and delta
		// counts them all.
		delta += (next - latest) * (written + 1);
		for (const point of points) {
			if (point < next) delta++;
			if (point !== next) continue;
			encoded += writeNumber(delta, bias);
			bias = adapt(delta, written + 1, written === plain.length);
			delta = 0;
			written++;
		}
		delta++;
		latest = next + 1;
	}
	return `xn--${encoded}`;
}

/** Returns the host name in ASCII, as servers know it. */
export const toAsciiHost = (host: string): string =>
	host.toLowerCase().normalize('NFKC').split('.').map(encodeLabel).join('.');

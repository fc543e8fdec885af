const DIGITS = '0123456789abcdefghijklmnopqrstuvwxyz';

/**
 * The number of random digits at the end of a place. Two people may insert a block at the same position at
 * the same time, and these digits make the places of their blocks differ.
 */
const OWN_DIGITS = 4;

const drawDigit = (from: number, end: number) =>
	DIGITS[from + Math.floor(Math.random() * (end - from))]!;

/**
 * Returns a place for a block between two others. A place is a text by which the blocks of a list are sorted.
 * `before` and `after` are the places of the neighbours, or '' at the beginning and the end of the list.
 * There is always a text between two places, so the other blocks can keep theirs.
 */
export function placeBetween(before: string, after: string): string {
	let place = '';
	let end = after;
	for (;;) {
		const low = DIGITS.indexOf(before[place.length] ?? '0');
		const high = place.length < end.length ? DIGITS.indexOf(end[place.length]!) : DIGITS.length;
		if (high - low > 1) {
			place += drawDigit(low + 1, high);
			break;
		}
		if (high > low) {
			end = '';
		}
		place += DIGITS[low];
	}
	// The last digit is never 0, as no other text fits between a place such as "a" and "a0".
	for (let count = 1; count < OWN_DIGITS; count++) {
		place += drawDigit(0, DIGITS.length);
	}
	return place + drawDigit(1, DIGITS.length);
}

/**
 * Returns the place for the block with this index in a new list. As in `placeBetween`, a place is a text by
 * which blocks are sorted.
 */
export const placeAt = (index: number): string => `${index.toString(36).padStart(6, '0')}i`;

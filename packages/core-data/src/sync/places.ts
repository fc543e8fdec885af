const DIGITS = '0123456789abcdefghijklmnopqrstuvwxyz';

/** So many random digits tell two blocks apart that two people put between the same ones at once. */
const OWN_DIGITS = 4;

const drawDigit = (from: number, end: number) =>
	DIGITS[from + Math.floor(Math.random() * (end - from))]!;

/**
 * A text that sorts between two others, by which a block stands between theirs; '' is the beginning or the end of the
 * list. There is always room, so that no other block needs a new place.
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
	// In front of a place that ends with a zero there would be no room.
	for (let count = 1; count < OWN_DIGITS; count++) {
		place += drawDigit(0, DIGITS.length);
	}
	return place + drawDigit(1, DIGITS.length);
}

/** The place of a block in a list that nobody has changed yet. */
export const placeAt = (index: number): string => `${index.toString(36).padStart(6, '0')}i`;

const DIGITS = '0123456789abcdefghijklmnopqrstuvwxyz';

/** So many digits more tell places apart that two people take at once. */
const OWN_DIGITS = 4;

const drawDigit = (from: number, end: number) =>
	DIGITS[from + Math.floor(Math.random() * (end - from))]!;

/**
 * A place between two others, as a text that sorts there; an empty one stands for the beginning or the end.
 * There is always room: nobody else's place has to change.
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
	// Never a zero at the end, in front of which there would be no room.
	for (let count = 1; count < OWN_DIGITS; count++) {
		place += drawDigit(0, DIGITS.length);
	}
	return place + drawDigit(1, DIGITS.length);
}

/** The places of a list that nobody has changed. */
export const placeAt = (index: number): string => `${index.toString(36).padStart(6, '0')}i`;

import { Platform } from 'react-native';

/** iOS reads out what a sheet has covered, and would cut short whatever is said before. */
const READING = Platform.OS === 'ios' ? 1000 : 0;

/** Sheets that have been closed and are still on the screen. */
const closing = new Set<object>();
let waiting: (() => void)[] = [];

export function noteSheet(sheet: object, state: 'open' | 'closing' | 'gone'): void {
	if (state === 'closing') {
		closing.add(sheet);
	} else if (closing.delete(sheet) && closing.size === 0) {
		const runs = waiting;
		waiting = [];
		setTimeout(() => runs.forEach((run) => run()), READING);
	}
}

/** Runs what is for a screen reader: that hears nothing else while a sheet closes. */
export function afterClosingSheets(run: () => void): void {
	// Whoever closes a sheet may do so right after this.
	setTimeout(() => (closing.size > 0 ? waiting.push(run) : run()));
}

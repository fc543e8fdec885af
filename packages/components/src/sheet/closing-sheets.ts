import { Platform } from 'react-native';

/** iOS reads out what a sheet has covered, and would cut short whatever is said before. */
const READING = Platform.OS === 'ios' ? 1000 : 0;

/** The sheets that somebody opened and that haven't gone yet. */
const sheets = new Map<object, 'open' | 'closing'>();
let waiting: Wait[] = [];

interface Wait {
	run: () => void;
	isOver: () => boolean;
}

export function noteSheet(sheet: object, state: 'open' | 'closing' | 'gone'): void {
	if (state !== 'gone') {
		sheets.set(sheet, state);
	} else if (sheets.delete(sheet)) {
		setTimeout(runWaiting, READING);
	}
}

/** The next sheet may have come since. */
function runWaiting(): void {
	const over = waiting.filter(({ isOver }) => isOver());
	waiting = waiting.filter((wait) => !over.includes(wait));
	over.forEach(({ run }) => run());
}

const waitUntil = (isOver: () => boolean) => (run: () => void) => {
	// Whoever opens or closes a sheet may do so right after this.
	setTimeout(() => (isOver() ? run() : waiting.push({ run, isOver })));
};

/** Runs what is said to a screen reader: that hears nothing else while a sheet closes. */
export const afterClosingSheets = waitUntil(() => ![...sheets.values()].includes('closing'));

/** Runs what leads a screen reader somewhere on the page: that can't be reached under a sheet. */
export const afterAllSheets = waitUntil(() => sheets.size === 0);

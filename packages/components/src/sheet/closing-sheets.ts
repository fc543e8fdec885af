import { Platform } from 'react-native';

/**
 * How long to wait after a sheet has gone, in milliseconds. iOS reads out the content that the sheet had
 * covered, and would interrupt anything that is said earlier.
 */
const READING = Platform.OS === 'ios' ? 1000 : 0;

/** The sheets that were opened and haven't gone yet. */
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

/**
 * Runs the functions whose condition is met. Another sheet may have opened meanwhile, so other functions go
 * on waiting.
 */
function runWaiting(): void {
	const over = waiting.filter(({ isOver }) => isOver());
	waiting = waiting.filter((wait) => !over.includes(wait));
	over.forEach(({ run }) => run());
}

const waitUntil = (isOver: () => boolean) => (run: () => void) => {
	// The caller may open or close a sheet right after this call, so the condition is checked later.
	setTimeout(() => (isOver() ? run() : waiting.push({ run, isOver })));
};

/**
 * Runs a function that makes a screen reader say something, as soon as no sheet is closing. Anything said
 * while a sheet closes wouldn't be heard.
 */
export const afterClosingSheets = waitUntil(() => ![...sheets.values()].includes('closing'));

/**
 * Runs a function that leads a screen reader to a part of the page, as soon as there is no sheet: the page
 * can't be reached under a sheet.
 */
export const afterAllSheets = waitUntil(() => sheets.size === 0);

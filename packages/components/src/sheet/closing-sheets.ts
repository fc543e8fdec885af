import { forgetMove } from '@veltrane/host/marquet';
import { Platform } from 'react-native';

/**
 * How long to wait after a sheet has gone, in milliseconds. iOS reads out the content that the sheet had
 * covered, and would interrupt anything that is said earlier.
 */
const READING = Platform.OS === 'ios' ? 1000 : 0;

/** The sheets that were opened and haven't gone yet. */
const sheets = new Map<object, 'open' | 'closing'>();
let waiting: Wait[] = [];
let goneAt = -Infinity;

interface Wait {
	run: () => void;
	isOver: () => boolean;
	/** How long to wait after a sheet has gone. */
	pause: number;
}

export function noteSheet(sheet: object, state: 'open' | 'closing' | 'gone'): void {
	if (state === 'open') forgetMove();
	if (state !== 'gone') {
		sheets.set(sheet, state);
	} else if (sheets.delete(sheet)) {
		goneAt = Date.now();
		for (const pause of new Set([0, READING])) setTimeout(runWaiting, pause, pause);
	}
}

/**
 * Runs the functions whose condition is met. Another sheet may have opened meanwhile, so other functions go
 * on waiting.
 */
function runWaiting(passed: number): void {
	const over = waiting.filter(({ isOver, pause }) => pause <= passed && isOver());
	waiting = waiting.filter((wait) => !over.includes(wait));
	over.forEach(({ run }) => run());
}

const waitUntil =
	(isOver: () => boolean, pause = READING) =>
	(run: () => void) => {
		// The caller may open or close a sheet right after this call, so the condition is checked later.
		setTimeout(() => (isOver() ? run() : waiting.push({ run, isOver, pause })));
	};

const isNoneClosing = () => ![...sheets.values()].includes('closing');

/**
 * Runs a function that makes a screen reader say something, as soon as no sheet is closing. Anything said
 * while a sheet closes wouldn't be heard.
 */
export const afterClosingSheets = waitUntil(isNoneClosing);

/**
 * Runs a function that makes the host open a screen of its own. On iOS, it waits until no sheet is closing: iOS
 * opens no second screen beside a sheet, and closes a screen that was opened from a sheet instead of the sheet.
 */
export const beforeHostScreen =
	Platform.OS === 'ios' ? waitUntil(isNoneClosing, 0) : (run: () => void) => run();

/**
 * Runs a function that leads a screen reader to a part of the page, as soon as there is no sheet: the page
 * can't be reached under a sheet.
 */
export const afterAllSheets = waitUntil(() => sheets.size === 0);

/** A text that gets the keyboard so soon after a sheet has gone wasn't tapped, in milliseconds. */
const TOO_SOON_FOR_A_TAP = 100;

/**
 * Whether iOS may be giving the keyboard back. It takes the keyboard from a text when a sheet opens, and gives
 * it back when the sheet closes, whatever is selected by then.
 */
export const isKeyboardReturning = (): boolean =>
	Platform.OS === 'ios' && (!isNoneClosing() || Date.now() < goneAt + TOO_SOON_FOR_A_TAP);

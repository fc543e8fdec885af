import type { Choices } from '../../choices';
import { Platform } from '../platform';
import { reportKeyboard } from './events';
import { drawKeys } from './keys';

/** The phone's own dialogs lie over everything, where no keyboard could be reached. */
const TAKES_TEXT =
	':is(input:not([type=range], [type=checkbox]), textarea, [contenteditable=true]):not([readonly], dialog *)';

/** How often the focus is looked for: a field that leaves the page with it tells nobody. */
const WATCH_INTERVAL = 100;

/** A browser's own bars come and go by less than this. */
const LEAST_HEIGHT = 150;

/** Gives the editor in `page` a keyboard, until the returned function is called. */
export function attachKeyboard(page: HTMLElement, kind: Choices['keyboard']): () => void {
	const attached = new AbortController();
	(kind === 'drawn' ? followFocus : followViewport)(page, attached.signal);
	return () => attached.abort();
}

/** Shows the drawn keyboard for as long as a text has the focus. */
function followFocus(page: HTMLElement, signal: AbortSignal): void {
	const keys = drawKeys();
	const isWanted = () => !signal.aborted && !!document.activeElement?.matches(TAKES_TEXT);

	function place() {
		const { offsetHeight: height, offsetWidth: width, offsetTop: screenY, isConnected } = keys;
		// Android ends the editor's window at the keyboard; iOS lays the keyboard over it.
		page.style.maxHeight = isConnected && Platform.OS === 'android' ? `${screenY}px` : '';
		reportKeyboard(isConnected ? { screenX: 0, screenY, width, height } : undefined);
	}
	function follow() {
		if (isWanted() === keys.isConnected) return;
		if (keys.isConnected) keys.remove();
		else document.body.append(keys);
		place();
	}

	const watch = setInterval(follow, WATCH_INTERVAL);
	// Later, as on a phone: the editor may be in the middle of drawing when it moves the focus.
	document.addEventListener('focusin', () => setTimeout(follow), { signal });
	addEventListener('resize', () => keys.isConnected && place(), { signal });
	signal.addEventListener('abort', () => {
		clearInterval(watch);
		follow();
	});
}

/** On a real phone, the part of the page that can be seen ends at the keyboard. */
function followViewport(page: HTMLElement, signal: AbortSignal): void {
	const viewport = visualViewport!;
	let wasUp = false;
	function follow() {
		const screenY = viewport.height * viewport.scale;
		const isUp = document.documentElement.clientHeight - screenY > LEAST_HEIGHT;
		if (!isUp && !wasUp) return;
		wasUp = isUp;
		// The browser pushes the page up to show the caret, which is the editor's job.
		scrollTo(0, 0);
		page.style.maxHeight = isUp ? `${screenY}px` : '';
		// No height: the window's size, as the editor reads it, is without the keyboard already.
		reportKeyboard(isUp ? { screenX: 0, screenY, width: innerWidth, height: 0 } : undefined);
	}
	viewport.addEventListener('resize', follow, { signal });
}

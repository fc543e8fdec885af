import type { Choices } from '../../choices';
import { Platform } from '../platform';
import { reportKeyboard } from './events';
import { drawKeys } from './keys';

/**
 * Matches the fields that open the keyboard. Fields in the phone's own dialogs don't, because the dialogs
 * would cover it.
 */
const TAKES_TEXT =
	':is(input:not([type=range], [type=checkbox]), textarea, [contenteditable=true]):not([readonly], dialog *)';

/**
 * How often to check the focus, in milliseconds. No event is sent if the focused field is removed from the
 * page.
 */
const WATCH_INTERVAL = 100;

/**
 * The minimum height of a keyboard in pixels. If the visible part of the page shrinks by less, a bar of the
 * browser has appeared.
 */
const LEAST_HEIGHT = 150;

/** Adds a keyboard to the editor in `page`. The returned function removes it. */
export function attachKeyboard(page: HTMLElement, kind: Choices['keyboard']): () => void {
	const attached = new AbortController();
	(kind === 'drawn' ? followFocus : followViewport)(page, attached.signal);
	return () => attached.abort();
}

/** Shows the drawn keyboard while a text has the focus. */
function followFocus(page: HTMLElement, signal: AbortSignal): void {
	const keys = drawKeys();
	const isWanted = () => !signal.aborted && !!document.activeElement?.matches(TAKES_TEXT);

	function place() {
		const { offsetHeight: height, offsetWidth: width, offsetTop: screenY, isConnected } = keys;
		// On Android the editor's window ends at the keyboard. On iOS the keyboard covers its lower part.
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
	// Reacts in a later task, as a phone does, because the editor may move the focus while it is rendering.
	document.addEventListener('focusin', () => setTimeout(follow), { signal });
	addEventListener('resize', () => keys.isConnected && place(), { signal });
	signal.addEventListener('abort', () => {
		clearInterval(watch);
		follow();
	});
}

/** Follows the own keyboard of a real phone, at which the visible part of the page ends. */
function followViewport(page: HTMLElement, signal: AbortSignal): void {
	const viewport = visualViewport!;
	let wasUp = false;
	function follow() {
		const screenY = viewport.height * viewport.scale;
		const isUp = document.documentElement.clientHeight - screenY > LEAST_HEIGHT;
		if (!isUp && !wasUp) return;
		wasUp = isUp;
		// Undoes the browser's scrolling: the browser moves the page up to show the caret, but the editor
		// scrolls to the caret itself.
		scrollTo(0, 0);
		page.style.maxHeight = isUp ? `${screenY}px` : '';
		// The reported height is 0, because the window's size, as the editor reads it, already excludes the
		// keyboard.
		reportKeyboard(isUp ? { screenX: 0, screenY, width: innerWidth, height: 0 } : undefined);
	}
	viewport.addEventListener('resize', follow, { signal });
}

// What somebody does who looks at the page and has a mouse.
import axe from 'axe-core';
import { userEvent } from 'vitest/browser';

/** Links are left out, as most lead away from the page. */
const CONTROLS = 'button, input, select, textarea, summary, [tabindex]:not(a)';
const TEXT = '[contenteditable=true]';

/**
 * Returns the controls on the page by their accessible names. Of several with the same name, the later get a
 * number. While a dialog is open, the controls behind it have no name, and are left out.
 */
export function findControls(): Map<string, HTMLElement> {
	const found = new Map<string, HTMLElement>();
	axe.setup(document.body);
	for (const element of document.querySelectorAll<HTMLElement>(CONTROLS)) {
		const isFrame = element.querySelector(`${CONTROLS}, ${TEXT}`);
		const isShown = element.checkVisibility({ visibilityProperty: true });
		const name = axe.commons.text.accessibleText(element);
		if (isFrame || !isShown || !name || element.closest(TEXT)) continue;
		let [key, count] = [name, 1];
		while (found.has(key)) key = `${name} (${++count})`;
		found.set(key, element);
	}
	axe.teardown();
	return found;
}

/** Clicks a control. Returns false if the mouse can't reach it: another lies over it, or it is only for keys. */
export async function clickControl(control: HTMLElement): Promise<boolean> {
	control.scrollIntoView({ block: 'nearest' });
	const { x, y, width, height } = control.getBoundingClientRect();
	const hit = document.elementFromPoint(x + width / 2, y + height / 2);
	const labels = (control as HTMLInputElement).labels ?? [];
	if (![control, ...labels].some((each) => each.contains(hit))) return false;
	try {
		await userEvent.click(control, { force: true, timeout: 10_000 });
	} catch {
		// What was chosen in a sheet is gone a moment later. The click would wait for its return.
		return false;
	}
	// The browser draws its lists outside of the page.
	if (control.matches('select')) await userEvent.keyboard('{ArrowDown}{Enter}');
	return true;
}

/** Clicks behind the first word of a text, or twice on it. Returns the word, or undefined if others lie over it. */
export async function clickText(
	field: HTMLElement,
	click: 'click' | 'dblClick' = 'click',
): Promise<string | undefined> {
	const node = document.createTreeWalker(field, NodeFilter.SHOW_TEXT).nextNode() as Text;
	const [word = ''] = node.data.split(/\s/);
	const range = document.createRange();
	range.setStart(node, 0);
	range.setEnd(node, word.length);
	const { x: left, y: top, width, height } = range.getBoundingClientRect();
	const [x, y] = [left + (click === 'click' ? width : width / 2), top + height / 2];
	const hit = document.elementFromPoint(x, y);
	// What closes a dialog by a click beside it has no words.
	if (hit?.textContent && !hit.contains(field) && !field.contains(hit)) return undefined;
	const around = field.getBoundingClientRect();
	await userEvent[click](field, { position: { x: x - around.x, y: y - around.y }, force: true });
	return word;
}

/** Waits until the browser has nothing to do, and no control moves, appears or goes any more. */
export async function standStill(): Promise<void> {
	let [last, same] = ['', 0];
	while (same < 2) {
		await new Promise((done) => requestAnimationFrame(() => requestIdleCallback(done)));
		const places = [...document.querySelectorAll(CONTROLS)].map((control) => {
			const { x, y, width } = control.getBoundingClientRect();
			return [x, y, width];
		});
		const now = JSON.stringify(places);
		same = now === last ? same + 1 : 0;
		last = now;
	}
}

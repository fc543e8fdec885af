import { act } from 'react';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach } from 'vitest';

/** The element that holds what `draw` has drawn; each test has a new one, as large as a phone. */
export let page: HTMLElement;

let root: ReturnType<typeof createRoot>;

const environment = globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean };

/** Draws views in place of those drawn before, and waits until they have settled. */
export async function draw(content: ReactNode): Promise<void> {
	// Only here: what real taps change settles by itself.
	environment.IS_REACT_ACT_ENVIRONMENT = true;
	await act(async () => root.render(content));
	environment.IS_REACT_ACT_ENVIRONMENT = false;
}

/** Waits until whatever moves on the page has come to rest. */
export async function settled(): Promise<void> {
	let last = '';
	for (let frames = 0; frames < 10;) {
		await new Promise(requestAnimationFrame);
		const now = document.body.innerHTML;
		frames = now === last ? frames + 1 : 0;
		last = now;
	}
}

beforeEach(() => {
	document.body.style.margin = '0';
	page = document.body.appendChild(document.createElement('div'));
	page.style.cssText =
		'position:relative;display:flex;flex-direction:column;width:390px;height:844px';
	root = createRoot(page);
});

afterEach(async () => {
	await draw(null);
	root.unmount();
	page.remove();
});

import { act } from 'react';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Keyboard } from 'react-native';
import type { KeyboardEventListener, KeyboardEventName } from 'react-native';
import { afterEach, beforeEach, vi } from 'vitest';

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
	let last = document.body.innerHTML;
	// A busy machine draws many frames before it gets to what an event has set off.
	for (let since = performance.now(); performance.now() - since < 200;) {
		await new Promise(requestAnimationFrame);
		const now = document.body.innerHTML;
		if (now !== last) {
			last = now;
			since = performance.now();
		}
	}
}

/** The phone's keyboard, which a browser lacks: `tell` has views hear what it does. */
export function mockKeyboard() {
	const listeners = new Set<{ name: KeyboardEventName; listener: KeyboardEventListener }>();
	vi.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
		const entry = { name, listener };
		listeners.add(entry);
		return { remove: () => listeners.delete(entry) } as never;
	});
	return {
		listeners,
		tell(event: KeyboardEventName, details: { top?: number; width?: number } = {}) {
			const { top = 0, width = window.innerWidth } = details;
			const height = window.innerHeight - top;
			const endCoordinates = { screenX: 0, screenY: top, width, height };
			for (const { name, listener } of [...listeners]) {
				if (name === event) {
					listener({ duration: 0, easing: 'keyboard', endCoordinates });
				}
			}
		},
	};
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

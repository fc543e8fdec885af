import { act } from 'react';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Keyboard } from 'react-native';
import type { KeyboardEventListener, KeyboardEventName } from 'react-native';
import { afterEach, beforeEach, vi } from 'vitest';

/** The element in which `draw` renders. Each test gets a new one, as large as a phone's screen. */
export let page: HTMLElement;

let root: ReturnType<typeof createRoot>;

const environment = globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean };

/** Renders views in place of the previous ones, and waits until they have settled. */
export async function draw(content: ReactNode): Promise<void> {
	// The flag is set only while `draw` renders. With it, React would warn of updates that real taps cause.
	environment.IS_REACT_ACT_ENVIRONMENT = true;
	await act(async () => root.render(content));
	environment.IS_REACT_ACT_ENVIRONMENT = false;
}

/** Waits until nothing has changed on the page for 200 milliseconds and ten frames. */
export async function settled(): Promise<void> {
	let last = document.body.innerHTML;
	let frames = 0;
	// Counts both, because a busy machine may draw many frames before it handles an event, and may draw none for
	// 200 milliseconds.
	for (let since = performance.now(); frames < 10 || performance.now() - since < 200; frames++) {
		await new Promise(requestAnimationFrame);
		const now = document.body.innerHTML;
		if (now !== last) {
			last = now;
			since = performance.now();
			frames = 0;
		}
	}
}

/** Replaces the phone's keyboard, which a browser lacks. `tell` sends a keyboard event to the views. */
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

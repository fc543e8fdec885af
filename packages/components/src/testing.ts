import { act } from 'react';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach } from 'vitest';

/** The element that holds what `draw` has drawn; each test has a new one, as large as a phone. */
export let page: HTMLElement;

let root: ReturnType<typeof createRoot>;

/** Draws views in place of those drawn before. */
export const draw = (content: ReactNode) => act(async () => root.render(content));

beforeEach(() => {
	(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
	document.body.style.margin = '0';
	page = document.body.appendChild(document.createElement('div'));
	page.style.cssText =
		'position:relative;display:flex;flex-direction:column;width:390px;height:844px';
	root = createRoot(page);
});

afterEach(async () => {
	await act(async () => root.unmount());
	page.remove();
});

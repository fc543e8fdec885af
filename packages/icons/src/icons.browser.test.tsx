/*
 * Draws the package's icons with React in a real browser, where shapes can be measured and
 * computed styles read. Each test gets a new root in a new element, which is removed afterwards.
 */
import { act } from 'react';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, it } from 'vitest';

import * as icons from './index';

/**
 * Whatever else the index exports as a value counts as an icon in the first test.
 */
const { Icon, ...pictures } = icons;

let root: ReturnType<typeof createRoot>;
let page: HTMLElement;

/**
 * Waiting for `act` ensures that React has updated the page before a test reads it.
 */
const draw = (content: ReactNode) => act(async () => root.render(content));

beforeEach(() => {
	(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
	page = document.body.appendChild(document.createElement('div'));
	root = createRoot(page);
});

afterEach(async () => {
	await act(async () => root.unmount());
	page.remove();
});

it('shows every name as a picture of its own that fits its square', async () => {
	await draw(
		Object.entries(pictures).map(([name, icon]) => <Icon key={name} id={name} icon={icon} />),
	);
	const nameByShapes = new Map<string, string>();
	for (const svg of page.querySelectorAll('svg')) {
		const shapes = [...svg.querySelectorAll('path')];
		// The box is measured in units of the view box, hence the limit of 24.
		const { x, y, width, height } = svg.getBBox();
		expect(Math.min(x, y), svg.id).toBeGreaterThanOrEqual(0);
		expect(Math.max(x + width, y + height), svg.id).toBeLessThanOrEqual(24);
		expect(Math.max(width, height), svg.id).toBeGreaterThan(8);
		// All paths count: the icons for single sides share their faded first path and differ in
		// the second.
		const data = shapes.map((shape) => shape.getAttribute('d')).join();
		expect(nameByShapes.get(data), svg.id).toBeUndefined();
		nameByShapes.set(data, svg.id);
	}
	// An icon that drew no `svg` would escape the loop, but is missed here.
	expect(nameByShapes.size).toBe(Object.keys(pictures).length);
});

it.each([
	['at 24 unless told otherwise', {}, 24, 'rgb(46, 68, 83)'],
	['at the asked size', { size: 16, fill: 'red' }, 16, 'rgb(255, 0, 0)'],
	['in the colour of its style', { style: { color: 'red' } }, 24, 'rgb(255, 0, 0)'],
])('draws %s', async (_case, props, size, tint) => {
	// This icon has a faded and a solid path, so it shows that both take the colour and only one
	// the opacity.
	await draw(<Icon icon={icons.sidesBottom} {...props} />);
	expect(page.querySelector('svg')!.getBoundingClientRect()).toMatchObject({
		width: size,
		height: size,
	});
	const [faded, bar] = [...page.querySelectorAll('path')].map((path) => getComputedStyle(path));
	expect([faded!.fill, faded!.opacity]).toEqual([tint, '0.25']);
	expect([bar!.fill, bar!.opacity]).toEqual([tint, '1']);
});

it('draws components, and nothing for a name that does not exist', async () => {
	// A function is rendered as a component and receives the size as its width.
	await draw(<Icon icon={({ width }) => <b>{`${width}`}</b>} size={20} />);
	expect(page.textContent).toBe('20');
	await draw(<Icon icon={undefined} />);
	expect(page.innerHTML).toBe('');
});

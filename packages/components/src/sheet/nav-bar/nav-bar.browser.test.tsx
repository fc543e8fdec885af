import { Dimensions } from 'react-native';
import { expect, it, vi } from 'vitest';

import { draw, page } from '../../testing';
import { NavBar } from './index';

const { get } = Dimensions;
const boxes = (selector: string) =>
	[...page.querySelectorAll(selector)].map((element) => element.getBoundingClientRect());

it.each([1, 2])('leaves its buttons their room at text size %i', async (fontScale) => {
	vi.spyOn(Dimensions, 'get').mockImplementation((name) => ({ ...get(name), fontScale }));
	await draw(
		<NavBar>
			<NavBar.BackButton />
			<NavBar.Heading>Colour</NavBar.Heading>
			<NavBar.ApplyButton />
		</NavBar>,
	);
	const buttons = boxes('button, [role=button]');
	expect(buttons.map(({ width, height }) => Math.min(width, height))).toEqual([44, 44]);
	expect([buttons[0]!.left, buttons[1]!.right]).toEqual([0, 390]);
	const isUnder = boxes('h1, [role=heading]')[0]!.top >= buttons[0]!.bottom;
	expect(isUnder).toBe(fontScale > 1);
});

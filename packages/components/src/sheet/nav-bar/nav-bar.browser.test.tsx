import { expect, it } from 'vitest';

import { draw, page } from '../../testing';
import { NavBar } from './index';

const boxes = (selector: string) =>
	[...page.querySelectorAll(selector)].map((element) => element.getBoundingClientRect());

it.each([
	['Colour', false],
	['The point that is always in sight, wherever the picture is cut', true],
])('leaves its buttons their room beside "%s"', async (heading, isUnder) => {
	await draw(
		<NavBar>
			<NavBar.BackButton />
			<NavBar.Heading>{heading}</NavBar.Heading>
			<NavBar.ApplyButton />
		</NavBar>,
	);
	const buttons = boxes('button, [role=button]');
	expect(buttons.map(({ width, height }) => Math.min(width, height))).toEqual([44, 44]);
	expect([buttons[0]!.left, buttons[1]!.right]).toEqual([0, 390]);
	await expect.poll(() => boxes('h1, [role=heading]')[0]!.top >= buttons[0]!.bottom).toBe(isUnder);
});

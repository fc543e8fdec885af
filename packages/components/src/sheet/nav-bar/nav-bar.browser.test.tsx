import { expect, it } from 'vitest';

import { draw, page } from '../../testing';
import { NavBar } from './index';

it('gives its buttons the room that a finger needs', async () => {
	await draw(
		<NavBar>
			<NavBar.BackButton />
			<NavBar.Heading>Colour</NavBar.Heading>
			<NavBar.ApplyButton />
		</NavBar>,
	);
	const sizes = [...page.querySelectorAll('button, [role=button]')].map((button) => {
		const { width, height } = button.getBoundingClientRect();
		return Math.min(width, height);
	});
	expect(sizes).toEqual([44, 44]);
});

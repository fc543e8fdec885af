import { Text } from 'react-native';
import { expect, it } from 'vitest';

import { draw, page } from '../../testing';
import { Gradient } from './index';

const show = (gradientValue: string | null) =>
	draw(
		<Gradient gradientValue={gradientValue} style={{ width: 200, height: 100 }}>
			<Text>content</Text>
		</Gradient>,
	);

it.each([
	[
		'linear-gradient(to right, #fff 20%, rgba(0, 0, 0, .5))',
		'linear-gradient(90deg, rgb(255, 255, 255) 20%, rgba(0, 0, 0, 0.5) 100%)',
	],
	[
		'linear-gradient(var(--theme), hsl(0, 100%, 50%) 10px)',
		'linear-gradient(rgba(0, 0, 0, 0), rgb(255, 0, 0))',
	],
	[
		'linear-gradient(red, oklch(70% 0.1 250))',
		'linear-gradient(rgb(255, 0, 0) 0%, rgb(109, 163, 218) 100%)',
	],
	['linear-gradient(red)', 'linear-gradient(rgb(255, 0, 0) 0%, rgb(255, 0, 0) 0%)'],
	['linear-gradient(', 'none'],
])('draws %s', async (gradient, drawn) => {
	await show(gradient);
	expect(getComputedStyle(page.firstElementChild!).backgroundImage).toBe(drawn);
	expect(page.textContent).toBe('content');
});

it('draws a gradient that runs from the middle outwards', async () => {
	await show('radial-gradient(circle, #ff000080, blue 40%)');
	const stops = [...page.querySelectorAll('radialGradient stop')].map((stop) =>
		['offset', 'stop-color', 'stop-opacity'].map((name) => stop.getAttribute(name)),
	);
	expect(stops).toEqual([
		['0', '#ff0000', String(0x80 / 0xff)],
		['0.4', '#0000ff', '1'],
	]);
	const { width, height } = page.querySelector('rect')!.getBoundingClientRect();
	expect([width, height]).toEqual([200, 100]);
	expect(page.textContent).toBe('content');
});

it.each(['#fff', null])('draws nothing of %s, which is no gradient', async (value) => {
	await show(value);
	expect(page.childElementCount).toBe(0);
});

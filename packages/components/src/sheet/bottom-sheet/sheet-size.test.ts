import { expect, it } from 'vitest';

import { getMaxHeight } from './sheet-size';

const portrait = {
	window: { width: 400, height: 800 },
	keyboardHeight: 0,
	headerHeight: 50,
	statusBarHeight: 24,
	safeAreaBottomInset: 34,
};
const landscape = {
	window: { width: 800, height: 400 },
	keyboardHeight: 0,
	headerHeight: 50,
	statusBarHeight: 0,
	safeAreaBottomInset: 0,
};

it.each([
	['leaves the screen behind it in sight', portrait, 388],
	['has room above a low keyboard', { ...portrait, keyboardHeight: 300 }, 388],
	['stays above a high keyboard', { ...portrait, keyboardHeight: 400 }, 309.7],
	['uses nearly all of a screen that lies on its side', landscape, 332.5],
	['stays above the keyboard there too', { ...landscape, keyboardHeight: 200 }, 142.5],
	[
		'takes a square screen for an upright one',
		{ ...portrait, window: { width: 800, height: 800 } },
		388,
	],
])('%s', (_case, surroundings, height) => {
	expect(getMaxHeight(surroundings)).toBeCloseTo(height);
});

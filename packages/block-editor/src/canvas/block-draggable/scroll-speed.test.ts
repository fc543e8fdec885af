import { expect, it } from 'vitest';
import { getScrollSpeed } from './scroll-speed';

it.each([
	['rests in the middle', 400, 400, 0],
	['rests where a low block was picked up', 750, 750, 0],
	['moves away from the near edge', 720, 750, 0],
	['comes near to the lower edge', 750, 400, 400],
	['comes near to the upper edge', 25, 400, -600],
	['moves on from a block near the edge', 770, 750, 160],
	['has left the list', 2000, 400, 800],
])('a finger that %s scrolls the list', (_, y, startY, speed) => {
	expect(getScrollSpeed(y, startY, 800)).toBe(speed);
});

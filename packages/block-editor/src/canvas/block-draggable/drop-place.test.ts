import { expect, it } from 'vitest';
import { getDropIndex, getLineY } from './drop-place';

// Three rows with a height of 100 points each. The post has more blocks before and after them, which aren't
// rendered.
const layouts = ['c', 'd', 'e'].map((clientId, row) => ({
	clientId,
	rootClientId: '',
	x: 0,
	y: 200 + 100 * row,
	width: 400,
	height: 100,
}));
const getBlockIndex = (clientId: string) => 'abcdefg'.indexOf(clientId);

it.each([
	[0, 2],
	[249, 2],
	[250, 2],
	[251, 3],
	[349, 3],
	[451, 5],
	[900, 5],
])('what is let go at %i lands at index %i of the post', (y, index) => {
	expect(getDropIndex(layouts, y, getBlockIndex)).toBe(index);
});

it('takes the end of a tall block for its end, though the next drawn row is far below in the post', () => {
	const [tall, caret] = [layouts[0]!, { ...layouts[2]!, y: 9000 }];
	expect(getDropIndex([tall, caret], 290, getBlockIndex)).toBe(3);
	expect(getDropIndex([tall, caret], 8990, getBlockIndex)).toBe(4);
});

it('finds a place in an empty post', () => {
	expect(getDropIndex([], 50, getBlockIndex)).toBe(0);
});

const [c, , e] = layouts;

it.each([
	['between neighbours', c, { y: 300, height: 9 }, 0, 300],
	['before the first', undefined, c, 0, 200],
	['after the last', e, undefined, 0, 500],
	['above the dragged one', c, e, 340, 300],
	['below the dragged one', c, e, 360, 400],
	['nowhere without rows', undefined, undefined, 0, undefined],
])('draws the line %s', (_, before, after, y, line) => {
	expect(getLineY(before, after, y)).toBe(line);
});

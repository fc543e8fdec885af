import { expect, test } from 'vitest';
import slicedToArray from './sliced-to-array';

test('a list is taken as it is, and of anything else no more than is asked for', () => {
	const list = [1, 2, 3];
	expect(slicedToArray(list, 2)).toBe(list);
	expect(slicedToArray(new Set('abc'), 2)).toEqual(['a', 'b']);
	expect(slicedToArray(new Map([['a', 1]]), 2)).toEqual([['a', 1]]);
	const steps: string[] = [];
	function* walk() {
		try {
			for (const step of ['first', 'second']) yield steps.push(step);
		} finally {
			steps.push('closed');
		}
	}
	expect(slicedToArray(walk(), 1)).toEqual([1]);
	expect(steps).toEqual(['first', 'closed']);
	expect(() => slicedToArray(undefined as never, 1)).toThrow(TypeError);
});

import { expect, it } from 'vitest';
import { isShallowEqual } from '.';

const nested = {};
const date = new Date(0);

it.each([
	[{}, {}, true],
	[{ a: 1, nested }, { nested, a: 1 }, true],
	[{ a: {} }, { a: {} }, false],
	[{ a: 1 }, { a: 1, b: 2 }, false],
	[{ a: undefined }, { b: undefined }, false],
	[[1, nested], [1, nested], true],
	[[1, 2], [2, 1], false],
	[[1], [1, undefined], false],
	[[], {}, false],
	['text', 'text', true],
	[date, new Date(0), false],
	[undefined, null, false],
	[null, null, true],
	[undefined, {}, false],
])('isShallowEqual(%o, %o) is %s', (a, b, equal) => {
	expect(isShallowEqual(a, b)).toBe(equal);
	expect(isShallowEqual(b, a)).toBe(equal);
});

import { expect, it } from 'vitest';
import { followPlace } from './text-edit';

it.each([
	['a|b', 'a|xb'],
	['a|b', 'xa|b'],
	['ab|', 'xab|'],
	['abc|d', 'a|d'],
	['a|bcd', 'a|'],
])('the caret in %s stands at %s', (was, now) => {
	const place = followPlace(was.replace('|', ''), now.replace('|', ''), was.indexOf('|'));
	expect(place).toBe(now.indexOf('|'));
});

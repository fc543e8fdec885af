import { expect, it } from 'vitest';
import { followPlace, mergeTexts } from '.';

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

it.each([
	['the sea', 'By the sea', 'the sea at night', 'By the sea at night'],
	['the sea', 'the sea at night', 'the sea', 'the sea at night'],
	['the sea', 'the sea', 'the wide sea', 'the wide sea'],
	['the sea', '', 'the wide sea', 'wide '],
	['', 'one', 'two', 'onetwo'],
	['the old sea', 'the sea', 'the old lake', 'the lake'],
	['teh sea', 'the sea', 'the sea', 'the sea'],
])('two make of "%s": "%s" and "%s"', (was, one, other, both) => {
	expect(mergeTexts(was, one, other)).toBe(both);
});

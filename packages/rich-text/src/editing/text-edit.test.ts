import { expect, it } from 'vitest';
import { marked } from '../testing/marked';
import { followPlace, repeatEdit } from './text-edit';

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
	['a [b] c', 'a b c', 'a b c, d', 'a [b] c, d'],
	['a [b]', 'a b', 'a b, d', 'a [b], d'],
	['[b] c', 'b c', 'a b c', 'a [b] c'],
	['a [bc] d', 'a bc d', 'a bxc d', 'a [bxc] d'],
	['a [b] c', 'a new b c', 'a new b c, d', 'a [b] c, d'],
	['a [b] c', 'a b c', 'a c', 'a |c'],
	['a [b] c', 'a <em>b</em> c', '<em>a b</em> c', '<em>a </em>[b] c'],
	['a [b] c', 'a <em>b</em> c', 'a <em>b</em> <em>c</em>, d', 'a [b] <em>c</em>, d'],
])('the selection in %s stays with its letters when "%s" becomes "%s"', (text, was, now, after) => {
	const result = repeatEdit(marked(text), marked(was), marked(now));
	expect(result).toMatchObject(marked(after));
});

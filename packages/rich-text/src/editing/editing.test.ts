import { beforeAll, expect, it } from 'vitest';
import { create } from '../create';
import { insert, insertObject, remove } from './insert';
import { concat, join } from './join';
import { replace } from './replace';
import { slice, split } from './slice';
import { bold, marked, registerCommonFormats } from '../testing/marked';
import type { RichTextValue } from '../value';

beforeAll(registerCommonFormats);

const image = { type: 'img', attributes: { src: 'a.png' } };

it.each<[string, (value: RichTextValue) => RichTextValue, string]>([
	[
		'<strong>a|b</strong>',
		(value) => insert(value, '\n'),
		'<strong>a</strong><br>|<strong>b</strong>',
	],
	['a[bc]d', (value) => insert(value, marked('<em>x</em>y')), 'a<em>x</em>y|d'],
	['a[bc]d', (value) => insert(value, 'x', 0, 1), 'x|bcd'],
	['ab', (value) => insert(value, 'c\r\nd'), 'abc<br>d|'],
	['<em>a[b</em>c]d', (value) => remove(value), '<em>a</em>|d'],
	['abcd', (value) => remove(value, 1, 3), 'a|d'],
	['a[b]c', (value) => insertObject(value, image), 'a<img src="a.png">|c'],
	['<strong>a-</strong>b-|', (value) => replace(value, /-/g, '--'), '<strong>a--</strong>b--|'],
	['|a-b', (value) => replace(value, '-', marked('<em>x</em>')), 'a<em>x</em>|b'],
	['ab|', (value) => replace(value, /(.)(.)/, (_, one: string, two: string) => two + one), 'ba|'],
	['a<em>b</em>', (value) => replace(value, /b/, ''), 'a'],
	['a[b<em>c]</em>d', (value) => slice(value), 'b<em>c</em>'],
	['a|b', (value) => join([value], '\n'), 'a|b'],
	['a|b', (value) => join([value, marked('<em>c</em>')], '\n'), 'ab<br><em>c</em>'],
	['a|b', (value) => concat(value, value), 'abab'],
])('%s', (before, edit, after) => {
	const value = { ...marked(before), activeFormats: [bold] };
	const result = edit(value);
	const kept = result.activeFormats ? { activeFormats: [bold] } : {};
	expect(result).toEqual({ ...marked(after), ...kept });
	expect(value).toEqual({ ...marked(before), activeFormats: [bold] });
});

it('keeps what is chosen at the caret when nothing is replaced', () => {
	const value = { ...marked('a|b'), activeFormats: [bold] };
	expect(replace(value, 'x', 'y')).toBe(value);
});

it('replaces any number of matches', () => {
	const value = create({ text: '-'.repeat(200_000) });
	expect(replace(value, /-/g, '--').formats).toHaveLength(400_000);
});

it('makes one run of formats that meet', () => {
	const { formats } = remove(marked('<strong>a</strong>[b]<strong>c</strong>'));
	expect(formats[1]![0]).toBe(formats[0]![0]);
});

it.each<[string, string[]]>([
	['a<br>b', ['a', 'b']],
	['a|<br>b', ['a|', 'b']],
	['a<br>|b', ['a', '|b']],
	['a[b<br>c]d<br>e', ['a[b]', '[c]d', 'e']],
	['a[b<br>c<br>d]e', ['a[b]', '[c]', '[d]e']],
	['<em>a<br>b</em>', ['<em>a</em>', '<em>b</em>']],
])('splits %s at its line breaks', (html, pieces) => {
	expect(split(marked(html), '\n')).toEqual(pieces.map(marked));
});

it('splits at positions and drops what is between them', () => {
	expect(split(marked('ab[cd]ef'))).toEqual([marked('ab'), marked('|ef')]);
	expect(split(marked('abcdef'), 2, 4)).toEqual([marked('ab'), marked('|ef')]);
	expect(split(marked('abcdef'))).toBeUndefined();
});

import { expect, it, vi } from 'vitest';

import { escapeRegExp, kebabCase, normalizeTextString } from './index';

it.each([
	['fooBar', 'foo-bar'],
	['FOOBar', 'foo-bar'],
	['fooBAR', 'foo-bar'],
	['FOOBarBAZ', 'foo-bar-baz'],
	['Foo3', 'foo-3'],
	['foo3bar', 'foo-3-bar'],
	['22px', '22-px'],
	['2ndPlace', '2nd-place'],
	['1st', '1st'],
	['1sta', '1-sta'],
	['5THAvenue', '5th-avenue'],
	['5THa', '5-t-ha'],
	['11th', '11-th'],
	['it’s Bob’s', 'its-bob-s'],
	['Crème brûlée', 'cr-me-br-l-e'],
	['vivid-green_cyan', 'vivid-green-cyan'],
	[' -- luminous/dusk -- ', 'luminous-dusk'],
	[22, '22'],
	[['a', 'B'], 'a-b'],
	[null, ''],
	[undefined, ''],
	[Object.create(null), ''],
	[{ toString: () => null }, ''],
])('writes %o as %s', (value, expected) => {
	expect(kebabCase(value)).toBe(expected);
});

it('escapes what a regular expression reads, and nothing else', () => {
	const text = '\\^$.*+?()[]{}|-/a';
	expect(escapeRegExp(text)).toBe('\\\\\\^\\$\\.\\*\\+\\?\\(\\)\\[\\]\\{\\}\\|-/a');
	expect(new RegExp(`^${escapeRegExp(text)}$`).test(text)).toBe(true);
});

it('compares texts without accents, case and kinds of dashes', () => {
	expect(normalizeTextString('Crème — Brûlée~−‐\u{10EAD}')).toBe('creme - brulee----');
});

it('lets a capital "I" be found by a small one on a Turkish phone', () => {
	const toLower = String.prototype.toLocaleLowerCase;
	vi.spyOn(String.prototype, 'toLocaleLowerCase').mockImplementation(function (this: string) {
		return toLower.call(this, 'tr');
	});
	expect(normalizeTextString('İstanbul')).toBe(normalizeTextString('istanbul'));
	vi.restoreAllMocks();
});

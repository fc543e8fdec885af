/*
 * Checks how CSS quantities are split and how borders are written, compared, divided into sides
 * and merged again. The functions keep no state, so the order of the rows doesn't matter.
 */
import { expect, it } from 'vitest';

import { createCSSUnitValue, parseCSSUnitValue } from './css-length/css-unit-value';
import {
	getBorderDiff,
	getCommonBorder,
	getMostCommonUnit,
	getShorthandBorderStyle,
	getSplitBorders,
	hasMixedBorders,
	hasSplitBorders,
	isCompleteBorder,
	isDefinedBorder,
} from './border';
import type { AnyBorder, Border } from './border';

// parseFloat reads the digits, dots and signs as far as they form a number, so 1.2.3Q gives 1.2.
// An exponent or a unit in capitals matches nothing, which leaves both parts undefined.
it.each([
	['12px', 12, 'px'],
	[' 1.5 rem ', 1.5, 'rem'],
	['12', 12, undefined],
	['px', undefined, 'px'],
	['-0.5em', -0.5, 'em'],
	['50%', 50, '%'],
	['1dvmin', 1, 'dvmin'],
	['1.2.3Q', 1.2, 'Q'],
	['1-2', 1, undefined],
	['+.', undefined, undefined],
	['auto', undefined, undefined],
	['12PX', undefined, undefined],
	['1e3px', undefined, undefined],
	['', undefined, undefined],
])('splits %j into %s and %s', (text, value, unit) => {
	expect(parseCSSUnitValue(text)).toEqual([value, unit]);
});

it('joins a number and its unit', () => expect(createCSSUnitValue(10, 'px')).toBe('10px'));

// The text '0' is written but doesn't count as visible, so no solid is added. The number 0 is
// falsy and is dropped, which leaves an empty text.
it.each<[border: Border | undefined, fallback: Border | undefined, expected: unknown]>([
	[{ width: '1px' }, undefined, '1px solid'],
	[{ color: 'red' }, undefined, 'solid red'],
	[{ style: 'dashed' }, undefined, 'dashed'],
	[{ width: '0' }, undefined, '0'],
	[{ width: 0 }, undefined, ''],
	[{ color: 'red' }, { color: 'blue', width: 2 }, '2 solid red'],
	[{}, { color: 'blue' }, { color: 'blue' }],
	[undefined, undefined, undefined],
])('writes %o over %o as %o', (border, fallback, expected) => {
	expect(getShorthandBorderStyle(border, fallback)).toEqual(expected);
});

const line = { width: '1px' };
const whole = { color: 'red', style: 'solid', width: '1px' };

// The last row is split because the key top exists, even with the value undefined. The color
// beside it is then ignored.
it.each<[border: AnyBorder | undefined, split: boolean, mixed: boolean, defined: boolean]>([
	[undefined, false, false, false],
	[null, false, false, false],
	[{}, false, false, false],
	[line, false, false, true],
	[{ top: line }, true, true, true],
	[{ top: line, right: line, bottom: line, left: line }, true, false, true],
	[{ top: {}, right: {}, bottom: {}, left: {} }, true, false, false],
	[{ top: undefined, color: 'red' } as AnyBorder, true, false, false],
])('tells of %o whether it is split, mixed and defined', (border, ...expected) => {
	expect([hasSplitBorders(border), hasMixedBorders(border), isDefinedBorder(border)]).toEqual(
		expected,
	);
});

it('takes borders apart and together', () => {
	expect([isCompleteBorder(whole), isCompleteBorder(line)]).toEqual([true, false]);
	expect(getSplitBorders({})).toBeUndefined();
	expect(getCommonBorder(getSplitBorders(whole))).toEqual(whole);
	expect(
		getCommonBorder({
			top: whole,
			right: { ...whole, width: '2px' },
			bottom: whole,
			left: { ...whole, width: '3em', style: 'dashed' },
		}),
	).toEqual({ color: 'red', style: undefined, width: 'px' });
	// toStrictEqual tells an undefined field from a missing one: removed fields must be present,
	// and the unchanged width must be absent.
	expect(getBorderDiff(whole, line)).toStrictEqual({ color: undefined, style: undefined });
});

// In the first row, em reaches two before px does, and px only draws level. The fifth width then
// brings px to three.
it.each([
	[['1px', '2em', '3em', '4px'], 'em'],
	[['1px', '2em', '3em', '4px', '5px'], 'px'],
	[[1, undefined], undefined],
])('finds the unit of most of %o', (widths, expected) => {
	expect(getMostCommonUnit(widths)).toBe(expected);
});

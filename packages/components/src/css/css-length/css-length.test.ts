/*
 * Checks the conversion of lengths to whole pixels, calculated directly and through the cache,
 * which must agree. Rows without options use a font size and line height of 16 and a window of 375
 * by 812.
 */
import { expect, it } from 'vitest';

import { convertCssUnit, getPxFromCssUnit } from './get-px-from-css-unit';
import type { LengthOptions } from './get-px-from-css-unit';

/**
 * At width 400, 1vw is 4px and 3.2px rounds to 3px, so the middle is 14 + 1 * 0.227, rounded to
 * 14px. At 1000, it is 14 + 7 * 0.227 = 15.589, rounded to 16px.
 */
const FLUID = 'clamp(14px, 0.875rem + ((1vw - 3.2px) * 0.227), 16px)';

// Lengths are rounded before they are combined: 5vh is 40.6, so 5vh - 3px is 41 - 3 = 38. A sum
// that comes to 0, or that contains a zero length or a percentage, gives undefined.
it.each<[value: unknown, expected: string | undefined, options?: LengthOptions]>([
	// Numbers and plain lengths
	[16, '16px'],
	[12.5, '13px'],
	[-12.5, '-13px'],
	[' 16 ', '16px'],
	['1e2', '100px'],
	['1.5em', '24px'],
	['1.5em', '30px', { fontSize: 20 }],
	['1.5em', '24px', { fontSize: undefined }],
	['.5em', '8px'],
	['-10px', '-10px'],
	['0px', '0px'],
	['50%', '8px'],
	['50%', '200px', { type: 'width', width: 400 }],
	['10vw', '38px'],
	['10vw', '40px', { width: 400 }],
	['10vw', undefined, { width: 0 }],
	['10vh', '81px'],
	['10vmin', '38px'],
	['10vmax', '81px'],
	['1in', '96px'],
	['12pt', '16px'],
	['1cm', '38px'],
	['40Q', '38px'],
	['2ex', '14px'],
	['2lh', '32px'],

	// Values that aren't lengths
	[undefined, undefined],
	[null, undefined],
	[NaN, undefined],
	[{}, undefined],
	['', undefined],
	['abc', undefined],
	['5xyz', undefined],
	['5 px', undefined],
	['5PX', undefined],
	['1e3px', undefined],
	['constructor(5px)', undefined],
	['10px; 5px', undefined],
	['('.repeat(100_000), undefined],

	// Functions
	['min(10px, 2em)', '10px'],
	['max(10px, 2em)', '32px'],
	['max(10px, abc)', '10px'],
	['max(abc)', undefined],
	['max(10px, 2em', undefined],
	['clamp(1rem, 2vw, 3rem)', '16px', { width: 375 }],
	['clamp(1rem, 2vw, 3rem)', '24px', { width: 1200 }],
	['clamp(1rem, 200vw, 3rem)', '48px'],
	['clamp(1rem, 2vw)', undefined],
	['calc(1rem + 2px)', '18px'],
	['min(max(1rem, 10vw), calc(1rem + (2px * 3)))', '22px'],

	// Expressions
	['10px + 5px', '15px'],
	['10px * 2', '20px'],
	['5vh - 3px', '38px'],
	['2 * (10px - -2px) / 3', '8px'],
	['10px + max(1px, 2px)', '12px'],
	['10 + 5', undefined],
	['10px - 10px', undefined],
	['0px + 5px', undefined],
	['calc(100% - 20px)', undefined],
	['10px / 0', undefined],
	['10px + ', undefined],
	[FLUID, '14px', { width: 400 }],
	[FLUID, '16px', { width: 1000 }],
])('converts %j to %s with %o', (value, expected, options) => {
	expect(convertCssUnit(value, options)).toBe(expected);
	expect(getPxFromCssUnit(value, options)).toBe(expected);
	// The repeated call reads the stored answer. Undefined isn't stored, so it is calculated
	// again.
	expect(getPxFromCssUnit(value, options)).toBe(expected);
});

// Unset options leave empty places in the cache key, so 400 as a font size and 400 as a width give
// different keys.
it('tells answers for one option from those for another', () => {
	expect(getPxFromCssUnit('1em', { fontSize: 400 })).toBe('400px');
	expect(getPxFromCssUnit('1em', { width: 400 })).toBe('16px');
});

/*
 * Checks when a change of unit replaces the height and where sliders end. An expected undefined
 * means that the number may stay.
 */
import { expect, it } from 'vitest';
import { getSliderLimits } from '../lengths';
import { convertHeight } from './height';

// The font-relative rows count 16px to the em or rem: 10 / 16 = 0.625, rounded to 0.63.
it.each([
	['20px', 'em', '1.25em'],
	['10px', 'rem', '0.63rem'],
	['1.5em', 'px', '24px'],
	['150px', 'vh', '100vh'],
	['150em', 'dvmin', '100dvmin'],
	['80px', 'vh', undefined],
	['2rem', 'em', undefined],
	['150px', 'cm', undefined],
	[undefined, 'em', undefined],
])('turns the height %s into %s', (height, unit, expected) => {
	expect(convertHeight(height, unit)).toBe(expected);
});

it.each([
	['px', 300, 1],
	['%', 100, 1],
	['svi', 100, 1],
	['cm', 10, 0.1],
])('lets a slider in %s go to %d', (unit, max, step) => {
	expect(getSliderLimits(unit, { px: 300, other: 10 })).toEqual({ max, step });
});

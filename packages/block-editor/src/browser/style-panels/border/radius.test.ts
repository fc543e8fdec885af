/*
 * Checks how four corners are summed up as one length and one unit, including incomplete and empty
 * radii.
 */
import { expect, it } from 'vitest';
import {
	type Radius,
	getAllUnit,
	getAllValue,
	hasDefinedValues,
	hasMixedValues,
	mode,
} from './radius';

const corners = (...[topLeft, topRight, bottomLeft, bottomRight]: string[]) => ({
	topLeft,
	topRight,
	bottomLeft,
	bottomRight,
});

// Equal numbers are enough for a common length: 2em, 2px, 2px and 2px give '2px'. A missing corner
// has no number and so differs from 4.
it.each<[Radius | undefined, all: string | undefined, isDefined: boolean, isMixed: boolean]>([
	['8px', '8px', true, false],
	[corners('4px', '8px', '4px', '4px'), undefined, true, true],
	[corners('4px', '4px', '4px'), undefined, true, true],
	[corners('2em', '2px', '2px', '2px'), '2px', true, false],
	[corners('0em', '0em', '0em', '0em'), '0em', true, false],
	[corners('3', '3', '3', '3'), '3px', true, false],
	[corners(), undefined, false, true],
	[undefined, undefined, false, true],
])('sums up the radius %j', (radius, ...expected) => {
	expect([getAllValue(radius), hasDefinedValues(radius), hasMixedValues(radius)]).toEqual(expected);
});

it('takes the unit that most corners have, and of several the first', () => {
	// Each unit occurs twice, so the first wins. An empty list has no index to find.
	expect([mode(['em', 'px', 'px', 'em']), mode([])]).toEqual(['em', undefined]);
	expect(getAllUnit({ ...corners('em', 'em'), flat: '%' })).toBe('%');
	expect([getAllUnit(corners('rem')), getAllUnit({})]).toEqual(['rem', 'px']);
});

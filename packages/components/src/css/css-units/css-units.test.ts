/*
 * Checks the helpers for CSS units: reading a quantity and its unit, filling in what is missing,
 * choosing the units to offer, and turning lengths into points. The tests run with the platform
 * set to android, and the lists of units are compared in order.
 */
import { setPlatform } from '@veltrane/keycodes';
import { afterAll, beforeAll, expect, it } from 'vitest';

import { filterUnitsWithSettings, getUnitsWithCurrentUnit, useCustomUnits } from './offered-units';
import {
	getParsedQuantityAndUnit,
	getValidParsedQuantityAndUnit,
	parseQuantityAndUnitFromRawValue,
} from './quantity';
import type { RawLength } from './quantity';
import { convertUnitToMobile, getValueAndUnit } from './to-points';
import { ALL_CSS_UNITS, CSS_UNITS, getAccessibleLabelForUnit } from './units';
import type { CssUnit } from './units';

// The imports are evaluated before this hook, so whatever a module works out from the platform
// while it loads doesn't see android.
beforeAll(() => setPlatform('android'));
afterAll(() => setPlatform('web'));

const valuesOf = (units: readonly CssUnit[]) => units.map(({ value }) => value);
/**
 * Keeps the order of the table, not that of the arguments.
 */
const rows = (...values: string[]) => ALL_CSS_UNITS.filter(({ value }) => values.includes(value));

it('names its units', () => {
	expect(valuesOf(CSS_UNITS)).toEqual(['px', '%', 'em', 'rem', 'vw', 'vh']);
	expect(ALL_CSS_UNITS).toHaveLength(33);
	expect(CSS_UNITS[1]).toEqual({
		value: '%',
		label: 'Percentage (%)',
		a11yLabel: 'Percent (%)',
		step: 0.1,
	});
	expect([getAccessibleLabelForUnit('em'), getAccessibleLabelForUnit('foo')]).toEqual([
		'ems',
		undefined,
	]);
});

// A unit is returned only if it is allowed: 10ch has none among CSS_UNITS. With an empty list the
// unit is px, even for an undefined value.
it.each<[RawLength, readonly CssUnit[] | undefined, quantity?: number, unit?: string]>([
	['12.5 PX', undefined, 12.5, 'px'],
	['.875rem', undefined, 0.875, 'rem'],
	['-5vw', undefined, -5, 'vw'],
	['1e3px', undefined, 1000, undefined],
	['10em', CSS_UNITS, 10, 'em'],
	['10ch', CSS_UNITS, 10, undefined],
	['10', [], 10, 'px'],
	['abc', undefined],
	[undefined, undefined],
	[undefined, [], undefined, 'px'],
	[null, undefined],
])('reads %j', (rawValue, allowedUnits, ...expected) => {
	// Short rows leave out trailing results. Naming both places still gives an array of two, which
	// matters because toEqual compares lengths.
	expect(parseQuantityAndUnitFromRawValue(rawValue, allowedUnits)).toEqual([
		expected[0],
		expected[1],
	]);
});

it('completes what a stored length lacks', () => {
	expect(getParsedQuantityAndUnit(10, 'em')).toEqual([10, 'em']);
	expect(getParsedQuantityAndUnit('10px', 'em')).toEqual([10, undefined]);
	// The unreadable quantity is replaced by 5. In the next line the 3 is kept, and only the unit
	// comes from the fallback.
	expect(getValidParsedQuantityAndUnit('abc', CSS_UNITS, 5)).toEqual([5, 'px']);
	expect(getValidParsedQuantityAndUnit('3', undefined, 5, 'vh')).toEqual([3, 'vh']);
});

it('offers what is allowed, and the unit that a length has already', () => {
	const offered = rows('px', 'em');
	expect(valuesOf(filterUnitsWithSettings(['em', 'px'], CSS_UNITS))).toEqual(['px', 'em']);
	expect(filterUnitsWithSettings(['px'])).toEqual([]);
	// The unit in use comes first although it isn't among the offered ones. An unknown unit such
	// as foo adds nothing.
	expect(valuesOf(getUnitsWithCurrentUnit('10vh', undefined, offered))).toEqual(['vh', 'px', 'em']);
	expect(getUnitsWithCurrentUnit('10foo', undefined, offered)).toEqual(offered);

	// The hook is called outside a component, which works only while it uses no React state or
	// context. Its result follows the order of the table, not of `availableUnits`, and the text
	// '2' becomes a number.
	const custom = useCustomUnits({
		availableUnits: ['vw', 'em', 'px'],
		defaultValues: { px: '2', em: 0 },
	});
	expect(custom.map(({ value, default: start }) => [value, start])).toEqual([
		['px', 2],
		['em', undefined],
		['vw', undefined],
	]);
	// The hook must not change the shared table of units.
	expect(CSS_UNITS[0]).not.toHaveProperty('default');
	expect(useCustomUnits({ availableUnits: false })).toEqual([]);
});

// In a window of 400 by 800, 33.3vh is 266.4, which gives 266. A bare 25 gives the same as 25% of
// the width, and '12 px', with its space, gives 48, which is 12% of 400.
it.each<[RawLength, expected: number | undefined, fontSize?: number]>([
	['1.5em', 24],
	['2rem', 40, 20],
	['.875rem', 14],
	['12px', 12],
	['50vw', 200],
	['33.3vh', 266],
	['25%', 100],
	['25', 100],
	[25, 100],
	['12 px', 48],
	['-5px', 5],
	['auto', undefined],
	[undefined, undefined],
])('draws %j in %s points', (value, expected, fontSize) => {
	const size = { width: 400, height: 800 };
	expect(convertUnitToMobile(size, fontSize ? { fontSize } : undefined, value)).toBe(expected);
});

it('tells a quantity from its unit', () => {
	// The quantity comes back as text even if it was passed as a number.
	expect(getValueAndUnit(430, 'px')).toEqual({ valueToConvert: '430', valueUnit: 'px' });
	expect(getValueAndUnit('12.5em')).toEqual({ valueToConvert: '12.5', valueUnit: 'em' });
	expect(getValueAndUnit('12')).toEqual({ valueToConvert: '12', valueUnit: undefined });
	expect(getValueAndUnit('auto')).toBeUndefined();
});

import { expect, test } from 'vitest';
import { keepWidth, withOrientation } from './changes';
import { getChildLayoutStyle } from './child-layout';

test.each([
	['320px', '320rem', '20.00rem'],
	['2.5rem', '2.5px', '40px'],
	['2rem', '2em', '2em'],
	['2rem', '25rem', '25rem'],
	['', '3em', '3em'],
	['2rem', '', ''],
])('a column of %s that is set to %s gets %s', (former, typed, stored) => {
	expect(keepWidth(former, typed)).toBe(stored);
});

test.each([
	['vertical', 'space-between', 'stretch', 'left', 'top'],
	['vertical', 'stretch', 'space-between', 'stretch', 'space-between'],
	['horizontal', 'stretch', 'space-between', 'left', 'center'],
	['horizontal', 'space-between', 'stretch', 'space-between', 'stretch'],
] as const)('turned %s, %s and %s become %s and %s', (orientation, along, across, ...fitting) => {
	expect(
		withOrientation(
			{ type: 'flex', justifyContent: along, verticalAlignment: across },
			orientation,
		),
	).toEqual({
		type: 'flex',
		orientation,
		justifyContent: fitting[0],
		verticalAlignment: fitting[1],
	});
});

test('a block takes only the kind of room that its container has', () => {
	const own = {
		selfStretch: 'fixed',
		flexSize: '5em',
		columnStart: 2,
		columnSpan: 3,
		rowSpan: 1e9,
	};
	expect(['flex', 'grid', 'default'].map((type) => getChildLayoutStyle(own, { type }))).toEqual([
		{ flexBasis: '5em' },
		{ gridColumn: '2 / span 3', gridRow: 'span 100' },
		undefined,
	]);
});

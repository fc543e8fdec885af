import { createBlock } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import '../testing';
import { getContentWidths } from './layout';
import { getWidthWithUnit, withColumnCount } from './widths';

const none = undefined;

test.each<[number, (string | undefined)[], number[], number[]?]>([
	[1000, ['33.33%', '66.66%'], [322, 645]],
	[1000, ['25%', '25%'], [242, 242], [484, 484]],
	[1000, ['2%', '98%'], [32, 936]],
	[1000, ['50%'], [500], [1000]],
	[1000, ['100px', '50%'], [96, 484], [161, 806]],
	[1000, ['auto', '30vh'], [484, 484]],
	[768, ['25%', '75%'], [368, 368]],
	[700, Array(5).fill(none), Array(5).fill(212)],
	[400, [none, none], [400, 400]],
])('in %i points, %j are drawn %j', (room, widths, expected, most = expected) => {
	expect(getContentWidths(room, widths)).toEqual(
		expected.map((width, index) => ({ width, maxWidth: most[index] })),
	);
});

test.each([
	[[], ['50%', '50%']],
	[
		['50%', '50%'],
		['33.34%', '33.34%', '33.33%'],
	],
	[
		['25%', '50%', '25%'],
		['33.33%', '66.67%'],
	],
	[
		['50%', '200px'],
		['50%', '200px', none],
	],
	[[none], [none, none]],
])('another count makes %j into %j', (widths, expected) => {
	const columns = widths.map((width) => createBlock('core/column', { width }));
	expect(
		withColumnCount(columns, expected.length).map(({ attributes }) => attributes.width),
	).toEqual(expected);
});

test('a width is never negative, nor more than all', () => {
	expect([
		getWidthWithUnit(-5, 'px'),
		getWidthWithUnit(150, '%'),
		getWidthWithUnit(150, 'px'),
	]).toEqual(['0px', '100%', '150px']);
});

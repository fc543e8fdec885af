import type { BlockVariation } from '@veltrane/blocks';
import { Path, SVG } from '@veltrane/drawing';
import { __, isRTL } from '@veltrane/i18n';

const ICON_WIDTH = 48;

/**
 * The distances of a column's edges from the start of a line in the icon, and the column's width in the post.
 * Without a width, all columns are equally wide.
 */
type Column = [start: number, end: number, width?: string];

const bar = (start: number, end: number) => {
	const [left, right] = isRTL() ? [ICON_WIDTH - end, ICON_WIDTH - start] : [start, end];
	return `M${left + 2} 8H${right - 2}q2 0 2 2V38q0 2-2 2H${left + 2}q-2 0-2-2V10q0-2 2-2z`;
};

const layout = (
	name: string,
	title: string,
	description: string,
	...columns: Column[]
): BlockVariation => ({
	name,
	title,
	description,
	scope: ['block'],
	icon: (
		<SVG viewBox={`0 0 ${ICON_WIDTH} ${ICON_WIDTH}`}>
			{columns.map(([start, end]) => (
				<Path key={start} d={bar(start, end)} />
			))}
		</SVG>
	),
	innerBlocks: columns.map(([, , width]) => (width ? ['core/column', { width }] : ['core/column'])),
});

/** Returns the layouts that are offered for new columns. */
export const getVariations = (): BlockVariation[] => [
	layout('one-column-full', __('100'), __('One column'), [0, 48]),
	{
		...layout(
			'two-columns-equal',
			__('50 / 50'),
			__('Two columns; equal split'),
			[0, 23],
			[25, 48],
		),
		isDefault: true,
	},
	layout(
		'two-columns-one-third-two-thirds',
		__('33 / 66'),
		__('Two columns; one-third, two-thirds split'),
		[0, 15, '33.33%'],
		[17, 48, '66.66%'],
	),
	layout(
		'two-columns-two-thirds-one-third',
		__('66 / 33'),
		__('Two columns; two-thirds, one-third split'),
		[0, 31, '66.66%'],
		[33, 48, '33.33%'],
	),
	layout(
		'three-columns-equal',
		__('33 / 33 / 33'),
		__('Three columns; equal split'),
		[0, 14.5],
		[16.5, 31.5],
		[33.5, 48],
	),
	layout(
		'three-columns-wider-center',
		__('25 / 50 / 25'),
		__('Three columns; wide center column'),
		[0, 11.5, '25%'],
		[13.5, 34.5, '50%'],
		[36.5, 48, '25%'],
	),
];

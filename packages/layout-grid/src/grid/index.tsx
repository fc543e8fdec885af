import {
	type AttributesOf,
	type BlockSaveProps,
	type BlockSettings,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import {
	MAX_COLUMNS,
	type Placements,
	eachPlace,
	getOffsetForDevice,
	getSpanForDevice,
} from '../devices';
import { GridIcon } from '../icons';
import { COLUMN } from '../names';
import { getAsCSS, getGutterClasses, removeGridClasses } from './classes';

const own = {
	gutterSize: { type: 'string', default: 'large' },
	addGutterEnds: { type: 'boolean', default: true },
	// Null if a column was given an alignment of its own.
	verticalAlignment: { type: ['string', 'null'] },
} as const;

const placements = Object.fromEntries(
	eachPlace(MAX_COLUMNS).flatMap(([index, device]) => [
		[getSpanForDevice(index, device), { type: 'number' }],
		[getOffsetForDevice(index, device), { type: 'number', default: 0 }],
	]),
);

export type GridAttributes = AttributesOf<typeof own> & Placements;

const EXAMPLE_PICTURE =
	'data:image/svg+xml,%3Csvg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"%3E%3Cpath fill="%23cfe3f5" d="M0 0h4v3H0z"/%3E%3Cpath fill="%23456" d="M0 3l2-2 2 2z"/%3E%3C/svg%3E';

function LayoutGridSave({ attributes, innerBlocks }: BlockSaveProps<GridAttributes>): ReactNode {
	const className = clsx(
		removeGridClasses(attributes.className),
		getAsCSS(innerBlocks.length, attributes),
		getGutterClasses(attributes),
	);
	return <div {...getInnerBlocksProps({ className })} />;
}

export const settings: BlockSettings<GridAttributes> = {
	get title() {
		return __('Layout Grid', 'layout-grid');
	},
	get description() {
		return __(
			'Align blocks to a global grid, with support for responsive breakpoints.',
			'layout-grid',
		);
	},
	icon: <GridIcon />,
	category: 'design',
	supports: { align: ['full'], html: false },
	get example() {
		const paragraph = {
			align: 'center',
			style: { typography: { fontSize: '32px' } },
			content: __('<strong>Snow Peak</strong>', 'layout-grid'),
		};
		return {
			innerBlocks: [
				{ name: COLUMN, innerBlocks: [{ name: 'core/paragraph', attributes: paragraph }] },
				{
					name: COLUMN,
					innerBlocks: [{ name: 'core/image', attributes: { url: EXAMPLE_PICTURE } }],
				},
			],
		};
	},
	attributes: { ...own, ...placements },
	save: LayoutGridSave,
};

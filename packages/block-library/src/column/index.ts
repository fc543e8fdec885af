import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	earlierVersion,
} from '@veltrane/blocks';
import { column as icon } from '@veltrane/icons';
import { saveContainer, saveInnerBlocks } from '../containers/save';
import { containerColor, templateLock } from '../containers/supports';
import { typography } from '../text/supports';

const lines = { color: true, style: true, width: true };

export const metadata = {
	apiVersion: 3,
	name: 'core/column',
	title: 'Column',
	category: 'design',
	parent: ['core/columns'],
	description: 'A single column within a columns block.',
	textdomain: 'default',
	attributes: {
		verticalAlignment: { type: 'string' },
		width: { type: 'string' },
		allowedBlocks: { type: 'array' },
		templateLock,
	},
	supports: {
		__experimentalOnEnter: true,
		anchor: true,
		reusable: false,
		html: false,
		color: containerColor,
		shadow: true,
		spacing: {
			blockGap: true,
			padding: true,
			__experimentalDefaultControls: { padding: true, blockGap: true },
		},
		__experimentalBorder: { ...lines, __experimentalDefaultControls: lines },
		typography,
		layout: true,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type ColumnAttributes = AttributesOf<typeof metadata.attributes>;

const getClassName = (alignment?: string) => alignment && `is-vertically-aligned-${alignment}`;

/**
 * Widths are rounded to twelve decimals, because the decimals after these may differ between machines when a
 * width was calculated by a division.
 */
const PRECISION = 1e12;

/** Returns the width that a column has on the site. Columns without one share what is left. */
export function getFlexBasis(width: string | number | undefined): string | undefined {
	if (!width || !/\d/.test(String(width))) {
		return undefined;
	}
	if (typeof width === 'number') {
		return `${width}%`;
	}
	return width.endsWith('%') ? `${Math.round(parseFloat(width) * PRECISION) / PRECISION}%` : width;
}

export const settings: BlockSettings<ColumnAttributes> = {
	icon,
	deprecated: [
		// In this version, widths were percentages without a unit.
		earlierVersion({
			attributes: {
				verticalAlignment: { type: 'string' },
				width: { type: 'number', min: 0, max: 100 },
			},
			isEligible: ({ width }) => Number.isFinite(Number(width)),
			migrate: (attributes) => ({ ...attributes, width: `${attributes.width}%` }),
			save: ({ attributes: { verticalAlignment, width } }) =>
				saveInnerBlocks({
					className: getClassName(verticalAlignment),
					style: { flexBasis: `${width}%` },
				}),
		}),
	],
	save({ attributes: { verticalAlignment, width } }) {
		const flexBasis = getFlexBasis(width);
		return saveContainer({
			className: getClassName(verticalAlignment),
			style: flexBasis ? { flexBasis } : undefined,
		});
	},
};

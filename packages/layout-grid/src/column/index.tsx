import { getColorClassName } from '@veltrane/block-editor/supports';
import {
	type AttributesOf,
	type BlockSaveProps,
	type BlockSettings,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
	earlierVersion,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import { GridColumnIcon } from '../icons';
import { GRID } from '../names';

const schemas = {
	backgroundColor: { type: 'string' },
	customBackgroundColor: { type: 'string' },
	padding: { type: 'string', default: 'none' },
	verticalAlignment: { type: 'string' },
} as const;

export type ColumnAttributes = AttributesOf<typeof schemas>;
export type VerticalAlignment = 'top' | 'center' | 'bottom' | undefined;

function saveColumn(attributes: ColumnAttributes, background: string | undefined): ReactNode {
	const { backgroundColor, customBackgroundColor, padding, verticalAlignment } = attributes;
	const colorClass = getColorClassName('background-color', backgroundColor);
	const className = clsx(
		attributes.className,
		`vt-block-zephra-layout-grid__padding-${padding}`,
		background && 'has-background',
		colorClass,
		verticalAlignment && `is-vertically-aligned-${verticalAlignment}`,
	);
	const style = { backgroundColor: colorClass ? undefined : customBackgroundColor };
	return <div {...getInnerBlocksProps({ className, style })} />;
}

const LayoutGridColumnSave = ({ attributes }: BlockSaveProps<ColumnAttributes>): ReactNode =>
	saveColumn(attributes, attributes.backgroundColor || attributes.customBackgroundColor);

export const settings: BlockSettings<ColumnAttributes> = {
	get title() {
		return __('Column', 'layout-grid');
	},
	get description() {
		return __('A column used inside a Layout Grid block.', 'layout-grid');
	},
	icon: <GridColumnIcon />,
	category: 'design',
	parent: [GRID],
	supports: { inserter: false, reusable: false, html: false },
	attributes: schemas,
	save: LayoutGridColumnSave,
	deprecated: [
		// In this earlier version, only a colour of the palette added the class `has-background`.
		earlierVersion({
			attributes: schemas,
			save: ({ attributes }) => saveColumn(attributes, attributes.backgroundColor),
		}),
	],
};

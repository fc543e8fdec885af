import { __ } from '@veltrane/i18n';
import type { ReactElement } from 'react';
import { COLUMN } from '../names';
import { GridVariationIcon } from '../icons';

export interface GridVariation {
	name: string;
	title: string;
	description: string;
	icon: ReactElement;
	innerBlocks: readonly (readonly [name: string])[];
	scope: readonly string[];
	isDefault?: boolean;
}

const variation = (
	name: string,
	columns: number,
	getTexts: () => [title: string, description: string],
): GridVariation => ({
	name,
	get title() {
		return getTexts()[0];
	},
	get description() {
		return getTexts()[1];
	},
	icon: <GridVariationIcon columns={columns} />,
	innerBlocks: Array.from({ length: columns }, () => [COLUMN]),
	scope: ['block'],
	...(columns === 1 && { isDefault: true }),
});

/** The numbers of columns that the grid's own picker offers. The inserter doesn't offer these variations. */
export const GRID_VARIATIONS: readonly GridVariation[] = [
	variation('one-column', 1, () => [__('One'), __('One column', 'layout-grid')]),
	variation('two-columns', 2, () => [__('Two'), __('Two columns', 'layout-grid')]),
	variation('three-columns', 3, () => [__('Three'), __('Three columns', 'layout-grid')]),
	variation('four-columns', 4, () => [__('Four'), __('Four columns', 'layout-grid')]),
];

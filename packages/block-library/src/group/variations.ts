import type { BlockVariation } from '@veltrane/blocks';
import { __, _x } from '@veltrane/i18n';
import { grid, group, row, stack } from '@veltrane/icons';

const scope = ['block', 'inserter', 'transform'] as const;

/** Returns the ways in which a group can arrange its blocks. Each is recognised by its layout. */
export const getVariations = (): BlockVariation[] => [
	{
		name: 'group',
		title: __('Group'),
		description: __('Gather blocks in a container.'),
		icon: group,
		scope,
		isDefault: true,
		attributes: { layout: { type: 'constrained' } },
		isActive: ({ layout }) => ['default', 'constrained'].includes(layout?.type || 'default'),
	},
	{
		name: 'group-row',
		title: _x('Row', 'single horizontal line'),
		description: __('Arrange blocks horizontally.'),
		icon: row,
		scope,
		attributes: { layout: { type: 'flex', flexWrap: 'nowrap' } },
		isActive: ({ layout }) =>
			layout?.type === 'flex' && (layout.orientation || 'horizontal') === 'horizontal',
	},
	{
		name: 'group-stack',
		title: __('Stack'),
		description: __('Arrange blocks vertically.'),
		icon: stack,
		scope,
		attributes: { layout: { type: 'flex', orientation: 'vertical' } },
		isActive: ({ layout }) => layout?.type === 'flex' && layout.orientation === 'vertical',
	},
	{
		name: 'group-grid',
		title: __('Grid'),
		description: __('Arrange blocks in a grid.'),
		icon: grid,
		scope,
		attributes: { layout: { type: 'grid' } },
		isActive: ({ layout }) => layout?.type === 'grid',
	},
];

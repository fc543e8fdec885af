import { __ } from '@veltrane/i18n';
import { appendSelectors, toLayoutRule } from './definitions';
import { getOwnGapCSS } from './gap';
import type { Layout, LayoutType } from './types';

const tracks = (count: number | string) => `repeat(${count}, minmax(0, 1fr))`;

function getRules(layout: Layout): Record<string, string> {
	const { columnCount, rowCount, minimumColumnWidth = '12rem' } = layout;
	if (columnCount) {
		const columns = { 'grid-template-columns': tracks(columnCount) };
		return rowCount ? { ...columns, 'grid-template-rows': tracks(rowCount) } : columns;
	}
	if (!minimumColumnWidth) return {};
	return {
		'grid-template-columns': `repeat(auto-fill, minmax(min(${minimumColumnWidth}, 100%), 1fr))`,
		'container-type': 'inline-size',
	};
}

/** Blocks fill a given number of columns, or as many as fit. */
export const grid: LayoutType = {
	name: 'grid',
	get label() {
		return __('Grid');
	},
	getLayoutStyle: (options) =>
		toLayoutRule(appendSelectors(options.selector), getRules(options.layout ?? {})) +
		getOwnGapCSS('grid', options),
	getOrientation: () => 'horizontal',
	getAlignments: () => [],
};

import { __ } from '@veltrane/i18n';
import { appendSelectors, toLayoutRule } from './definitions';
import { getOwnGapCSS } from './gap';
import type { Layout, LayoutType } from './types';

/**
 * The highest number of columns or rows. A browser computes each one, so that a larger number in a post could
 * keep it busy for minutes.
 */
const MOST_TRACKS = 100;

/** Limits a number of columns or rows, or the index of a column or row, to `MOST_TRACKS`. */
export const boundTracks = (count: number | string): number =>
	Math.max(-MOST_TRACKS, Math.min(Number(count), MOST_TRACKS));

const tracks = (count: number | string) => `repeat(${boundTracks(count)}, minmax(0, 1fr))`;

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

/** The layout that arranges its blocks in a given number of columns, or in as many as fit. */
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

// Functions that return the new values of a layout after a choice in its controls.
import { parseQuantityAndUnitFromRawValue } from '@veltrane/components/plain';
import type { Layout } from '../../styles/layout';
import { convertLength } from '../style-panels/lengths';

/** For each orientation, the alignments that it doesn't support, each followed by its replacement. */
const MISFITS = {
	horizontal: {
		verticalAlignment: ['space-between', 'center'],
		justifyContent: ['stretch', 'left'],
	},
	vertical: { verticalAlignment: ['stretch', 'top'], justifyContent: ['space-between', 'left'] },
} as const;

/**
 * Turns a row into a stack, or a stack into a row, and replaces alignments that the new orientation doesn't
 * support.
 */
export function withOrientation(layout: Layout, orientation: keyof typeof MISFITS): Layout {
	const replaced = Object.entries(MISFITS[orientation])
		.filter(([key, [misfit]]) => layout[key] === misfit)
		.map(([key, [, fit]]) => [key, fit]);
	return { ...layout, orientation, ...Object.fromEntries(replaced) };
}

/**
 * Returns the typed width. If the user has only changed the unit, the former width is converted to it, so
 * that the blocks stay as wide as before.
 */
export const keepWidth = (former: string, typed: string): string =>
	convertLength(former, parseQuantityAndUnitFromRawValue(typed)[1]) ?? typed;

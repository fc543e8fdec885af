// What the controls of layouts make of a choice.
import { parseQuantityAndUnitFromRawValue } from '@veltrane/components/plain';
import type { Layout } from '../../styles/layout';
import { convertLength } from '../style-panels/lengths';

/** What doesn't fit a direction, and what stands for it there. */
const MISFITS = {
	horizontal: {
		verticalAlignment: ['space-between', 'center'],
		justifyContent: ['stretch', 'left'],
	},
	vertical: { verticalAlignment: ['stretch', 'top'], justifyContent: ['space-between', 'left'] },
} as const;

/** The row as a stack, or the stack as a row. */
export function withOrientation(layout: Layout, orientation: keyof typeof MISFITS): Layout {
	const replaced = Object.entries(MISFITS[orientation])
		.filter(([key, [misfit]]) => layout[key] === misfit)
		.map(([key, [, fit]]) => [key, fit]);
	return { ...layout, orientation, ...Object.fromEntries(replaced) };
}

/** The width as it was typed; where it is the unit that has changed, as wide as it was before. */
export const keepWidth = (former: string, typed: string): string =>
	convertLength(former, parseQuantityAndUnitFromRawValue(typed)[1]) ?? typed;

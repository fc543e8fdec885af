// What the controls of layouts make of a choice.
import { parseQuantityAndUnitFromRawValue } from '@veltrane/components/plain';
import type { Layout } from '../../styles/layout';

/** What doesn't fit a direction, and what stands for it there. */
const MISFITS = {
	horizontal: { verticalAlignment: ['space-between', 'center'], justifyContent: ['stretch', 'left'] },
	vertical: { verticalAlignment: ['stretch', 'top'], justifyContent: ['space-between', 'left'] },
} as const;

/** The row as a stack, or the stack as a row. */
export function withOrientation(layout: Layout, orientation: keyof typeof MISFITS): Layout {
	const replaced = Object.entries(MISFITS[orientation])
		.filter(([key, [misfit]]) => layout[key] === misfit)
		.map(([key, [, fit]]) => [key, fit]);
	return { ...layout, orientation, ...Object.fromEntries(replaced) };
}

const ROOT_SIZE = 16;

const isRelative = (unit?: string) => unit === 'em' || unit === 'rem';

/** The width as it was typed; where it is the unit that has changed, as wide as it was before. */
export function keepWidth(former: string, typed: string): string {
	const [quantity, from] = parseQuantityAndUnitFromRawValue(former);
	const [, to] = parseQuantityAndUnitFromRawValue(typed);
	if (quantity === undefined) return typed;
	if (from === 'px' && isRelative(to)) return `${(quantity / ROOT_SIZE).toFixed(2)}${to}`;
	return isRelative(from) && to === 'px' ? `${Math.round(quantity * ROOT_SIZE)}px` : typed;
}

/** Where the slider for a column's width ends. */
export function getWidestColumn(unit = ''): number {
	if (isRelative(unit)) return 38;
	return /^(?:%|[sld]?v(?:[whib]|min|max))$/.test(unit) ? 100 : 600;
}

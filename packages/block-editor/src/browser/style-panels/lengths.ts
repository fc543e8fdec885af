// Functions for the lengths in the fields and sliders of the panels.
import { parseQuantityAndUnitFromRawValue } from '@veltrane/components/plain';

/** Returns the text if it begins with a number, or else undefined. */
export const onlyLength = (text: string | undefined): string | undefined =>
	Number.isNaN(parseFloat(text ?? '')) ? undefined : text;

/** Whether the unit is a percentage of the size of the parent or the window, such as "vw". */
export const isShareUnit = (unit: string): boolean =>
	/^(?:%|[sld]?v(?:[whib]|min|max))$/.test(unit);

/** Returns the maximum and the step of a slider for lengths in this unit. */
export function getSliderLimits(
	unit: string,
	ends: Readonly<Record<string, number>> & { other: number },
): { max: number; step: number } {
	if (isShareUnit(unit)) return { max: 100, step: 1 };
	return { max: ends[unit] ?? ends.other, step: unit === 'px' ? 1 : 0.1 };
}

const PX_PER_EM = 16;

const isEm = (unit: string | undefined) => unit === 'em' || unit === 'rem';

/** Converts pixels to em or rem, or these to pixels. Returns undefined for any other pair of units. */
export function convertLength(length: string | undefined, to = ''): string | undefined {
	const [quantity, from] = parseQuantityAndUnitFromRawValue(length);
	if (quantity === undefined) return undefined;
	if (from === 'px' && isEm(to)) return `${(quantity / PX_PER_EM).toFixed(2)}${to}`;
	return isEm(from) && to === 'px' ? `${Math.round(quantity * PX_PER_EM)}${to}` : undefined;
}

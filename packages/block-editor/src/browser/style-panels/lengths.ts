// Lengths as the panels' fields and sliders set them.

/** The text if it begins with a number. */
export const onlyLength = (text: string | undefined): string | undefined =>
	Number.isNaN(parseFloat(text ?? '')) ? undefined : text;

/** Whether a hundred of the unit are all of the parent or the window. */
export const isShareUnit = (unit: string): boolean =>
	/^(?:%|[sld]?v(?:[whib]|min|max))$/.test(unit);

/** The end and the step of a slider for lengths in the unit. */
export function getSliderLimits(
	unit: string,
	ends: Readonly<Record<string, number>> & { other: number },
): { max: number; step: number } {
	if (isShareUnit(unit)) return { max: 100, step: 1 };
	return { max: ends[unit] ?? ends.other, step: unit === 'px' ? 1 : 0.1 };
}

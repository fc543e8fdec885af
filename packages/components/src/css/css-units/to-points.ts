import type { RawLength } from './quantity';

interface Size {
	width: number;
	height: number;
}

export interface FontStyles {
	fontSize?: number;
}

const USUAL_FONT_SIZE = 16;

/** The first number of a length and what follows it; nothing for a text without one. */
export function getValueAndUnit(
	value: RawLength,
	unit?: string,
): { valueToConvert: string; valueUnit?: string } | undefined {
	const [, valueToConvert, rest] = /(\d+\.?\d*|\.\d+)([^]*)/.exec(String(value)) ?? [];
	return valueToConvert === undefined
		? undefined
		: { valueToConvert, valueUnit: unit || rest || undefined };
}

/**
 * A CSS length in the phone's points, in an area of the given size; nothing for a text without a number.
 * A number alone is a percentage of the width.
 */
export function convertUnitToMobile(
	{ width, height }: Size,
	fontStyles: FontStyles | undefined,
	value: RawLength,
	unit?: string,
): number | undefined {
	const length = getValueAndUnit(value, unit);
	if (!length) {
		return undefined;
	}
	const quantity = Number(length.valueToConvert);
	switch (length.valueUnit) {
		case 'em':
		case 'rem':
			return quantity * (fontStyles?.fontSize ?? USUAL_FONT_SIZE);
		case 'px':
			return quantity;
		case 'vw':
			return Math.round((quantity * width) / 100);
		case 'vh':
			return Math.round((quantity * height) / 100);
		default:
			return (quantity / 100) * width;
	}
}

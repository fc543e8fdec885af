import type { RawLength } from './quantity';

interface Size {
	width: number;
	height: number;
}

export interface FontStyles {
	fontSize?: number;
}

const USUAL_FONT_SIZE = 16;

/**
 * Returns the first number in a length, with the given unit or else the text after the number. Returns
 * undefined if there is no number.
 */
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
 * Converts a CSS length to the phone's points, within an area of the given size. A number without a unit is a
 * percentage of the width. Returns undefined for a text without a number.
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

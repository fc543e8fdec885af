import { ALL_CSS_UNITS, hasUnits } from './units';
import type { CssUnit } from './units';

export type RawLength = string | number | null | undefined;

type Quantity = [quantity?: number, unit?: string];

/**
 * Splits a length such as "12.5px" into its quantity and its unit. The quantity is undefined if it isn't a
 * number, and the unit if it isn't allowed.
 */
export function parseQuantityAndUnitFromRawValue(
	rawValue?: RawLength,
	allowedUnits: readonly CssUnit[] | null = ALL_CSS_UNITS,
): Quantity {
	const text = rawValue === undefined ? '' : String(rawValue).trim();
	const quantity = parseFloat(text);
	const unit = text.replace(/^[\d.+-]*\s*/, '').toLowerCase();
	return [
		Number.isFinite(quantity) ? quantity : undefined,
		hasUnits(allowedUnits) ? allowedUnits.find(({ value }) => value === unit)?.value : 'px',
	];
}

/** Like `parseQuantityAndUnitFromRawValue`, for a quantity that was stored separately from its unit. */
export const getParsedQuantityAndUnit = (
	rawValue?: RawLength,
	fallbackUnit?: string,
	allowedUnits?: readonly CssUnit[],
): Quantity =>
	parseQuantityAndUnitFromRawValue(
		fallbackUnit ? `${rawValue ?? ''}${fallbackUnit}` : rawValue,
		allowedUnits,
	);

/** Like `parseQuantityAndUnitFromRawValue`, with a fallback for a missing quantity or unit. */
export function getValidParsedQuantityAndUnit(
	rawValue: RawLength,
	allowedUnits?: readonly CssUnit[],
	fallbackQuantity?: number,
	fallbackUnit?: string,
): Quantity {
	const [quantity, unit] = parseQuantityAndUnitFromRawValue(rawValue, allowedUnits);
	return [quantity ?? fallbackQuantity, unit ?? (fallbackUnit || allowedUnits?.[0]?.value)];
}

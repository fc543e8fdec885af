// The widths of columns as posts contain them: lengths such as "25%" or "200px", or none for an equal share.
import { type Block, createBlock } from '@veltrane/blocks';

export type Width = string | number | undefined;

/** Returns the number at the start of a width, rounded to two decimals. */
export function toWidthPrecision(value: Width): number | undefined {
	const number = parseFloat(String(value));
	return Number.isFinite(number) ? Number(number.toFixed(2)) : undefined;
}

/** Returns the widths. A column without a width gets an equal share in per cent. */
export const getWidths = (widths: readonly Width[]): (string | number)[] =>
	widths.map((width) => width || 100 / widths.length);

export const isPercentageUnit = (unit: string | undefined): boolean => unit === '%';

/** Returns a width with its unit. A negative width becomes 0, and a percentage is at most 100. */
export function getWidthWithUnit(value: string | number, unit: string): string {
	const width = parseFloat(String(value)) < 0 ? 0 : value;
	return `${isPercentageUnit(unit) ? Math.min(Number(width), 100) : width}${unit}`;
}

/** Whether every column has a width in per cent. */
export const hasExplicitPercentColumnWidths = (columns: readonly Block[]): boolean =>
	columns.every(
		({ attributes: { width } }) =>
			toWidthPrecision(width) !== undefined && (typeof width === 'number' || width.endsWith('%')),
	);

/** Scales the columns' percentages so that their sum is `available`. */
function redistribute(columns: readonly Block[], available: number): Block[] {
	const widths = columns.map(({ attributes }) => toWidthPrecision(attributes.width)!);
	const total = widths.reduce((sum, width) => sum + width, 0);
	return columns.map((column, index) => {
		const share = total ? (available * widths[index]!) / total : available / columns.length;
		return {
			...column,
			attributes: { ...column.attributes, width: `${toWidthPrecision(share)}%` },
		};
	});
}

/**
 * Returns `count` columns: the last ones are removed, or new ones are added. Percentages keep their
 * proportions.
 */
export function withColumnCount(
	columns: readonly Block[],
	count: number,
	verticalAlignment?: string,
): Block[] {
	const isExplicit = hasExplicitPercentColumnWidths(columns);
	if (count <= columns.length) {
		const kept = columns.slice(0, count);
		return isExplicit && count < columns.length ? redistribute(kept, 100) : kept;
	}
	const share = toWidthPrecision(100 / count)!;
	const added = Array.from({ length: count - columns.length }, () =>
		createBlock('core/column', { verticalAlignment, width: isExplicit ? `${share}%` : undefined }),
	);
	return [...(isExplicit ? redistribute(columns, 100 - share * added.length) : columns), ...added];
}

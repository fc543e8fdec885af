// The dimensions of a button on the phone, in points.
import { getValueAndUnit } from '@veltrane/components/plain';

/** The space on the left and on the right of the label. */
export const PADDING = 16;

const NARROWEST_LABEL = 40;
const USUAL_RADIUS = 4;
const POINTS_PER_EM = 14;

/**
 * The points by which a button is narrowed to leave room for the gaps, by the button's width in per cent.
 * Without this, buttons whose widths add up to 100% wouldn't fit into one row.
 */
const REDUCTIONS: Readonly<Record<number, number>> = { 75: 11, 50: 22, 25: 33 };

/**
 * Returns the smallest and the largest width of a button's label. An empty label is as wide as its
 * placeholder.
 */
export function getLabelWidths(
	parentWidth: number,
	percent: number | undefined,
	placeholderWidth = 0,
): { minWidth: number; maxWidth: number } {
	const room = Math.max(parentWidth - 2 * PADDING, NARROWEST_LABEL);
	if (percent) {
		const share = Math.floor((room * percent) / 100 - (REDUCTIONS[percent] ?? 0));
		const width = Math.max(share, NARROWEST_LABEL);
		return { minWidth: width, maxWidth: width };
	}
	return { minWidth: Math.min(Math.max(placeholderWidth, NARROWEST_LABEL), room), maxWidth: room };
}

/**
 * Returns a stored border radius as `value` and `unit`, which its control shows, and as the `points` with
 * which the button is drawn.
 */
export function readRadius(stored: string | number | undefined) {
	const { valueToConvert = USUAL_RADIUS, valueUnit: unit = 'px' } = getValueAndUnit(stored) ?? {};
	const value = Number(valueToConvert);
	return {
		value,
		unit,
		points: unit === 'px' || unit === '%' ? value : Math.floor(value * POINTS_PER_EM),
	};
}

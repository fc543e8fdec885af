// Calculates how wide columns are drawn, in the phone's points.
import { ALIGNMENT_BREAKPOINTS, convertUnitToMobile } from '@veltrane/components/plain';
import { type Width, getWidths } from './widths';

const { mobile, medium } = ALIGNMENT_BREAKPOINTS;

const NARROWEST = 32;
/** The gap between two columns. */
const GAP = 32;

/** Returns how many columns stand side by side in a container of this width. */
export function getColumnsInRow(containerWidth: number, columnCount: number): number {
	const most = containerWidth < mobile ? 1 : containerWidth <= medium ? 3 : Infinity;
	return Math.max(1, Math.min(columnCount, most));
}

/** Returns the width that is left for the columns of a row besides the gaps between them. */
export const calculateContainerWidth = (containerWidth: number, columnsInRow: number): number =>
	containerWidth - (columnsInRow - 1) * GAP;

/**
 * Returns each width in points. A width without a number, or one that depends on the screen's height, counts
 * as an equal share.
 */
export const toPoints = (widths: readonly Width[], width: number, fontSize?: number): number[] =>
	getWidths(widths).map((length) => {
		const points = String(length).endsWith('vh')
			? undefined
			: convertUnitToMobile({ width, height: 0 }, { fontSize }, length);
		return points ?? width / widths.length;
	});

const sum = (numbers: readonly number[]) => numbers.reduce((total, each) => total + each, 0);

const toSize = (width: number, maxWidth: number) => ({
	width: Math.floor(width),
	maxWidth: Math.floor(maxWidth),
});

/** Returns the size of each column. Only on wide screens do columns have different widths. */
export function getContentWidths(
	containerWidth: number,
	widths: readonly Width[],
	fontSize?: number,
): { width: number; maxWidth: number }[] {
	const inRow = getColumnsInRow(containerWidth, widths.length);
	const room = calculateContainerWidth(containerWidth, inRow);
	const points = toPoints(widths, containerWidth, fontSize);
	const total = sum(points);
	if (containerWidth <= medium || total === 0) {
		return widths.map(() => toSize(room / inRow, room / inRow));
	}
	// The narrowest columns get the minimum width, and the others share the rest.
	const wide = points.filter((own) => (own / total) * room > NARROWEST);
	const rest = room - (points.length - wide.length) * NARROWEST;
	const wideTotal = sum(wide);
	const leavesRoom = Math.round(total) < containerWidth;
	return points.map((own) => {
		const asked = (own / containerWidth) * rest;
		if (inRow === 1) {
			return toSize(asked, room);
		}
		const share = (own / total) * rest <= NARROWEST ? NARROWEST : (own / wideTotal) * rest;
		return toSize(leavesRoom ? Math.max(asked, NARROWEST) : share, share);
	});
}

export type VerticalAlignment = 'top' | 'center' | 'bottom' | undefined;

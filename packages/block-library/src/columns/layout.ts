// Calculates how wide columns are drawn, in the phone's points.
import { ALIGNMENT_BREAKPOINTS, convertUnitToMobile } from '@veltrane/components/plain';
import { type Width, getWidths } from './widths';

const { mobile, medium } = ALIGNMENT_BREAKPOINTS;

const NARROWEST = 32;
/** The gap between two columns. */
const GAP = 32;

/**
 * Returns how many columns stand side by side in a container of this width. In the page of a browser, all of
 * them do, as on the site, unless the page is as narrow as a phone.
 */
export function getColumnsInRow(
	containerWidth: number,
	columnCount: number,
	isInPage = false,
): number {
	const isNarrow = containerWidth <= medium && !isInPage;
	const most = containerWidth < mobile ? 1 : isNarrow ? 3 : Infinity;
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

/**
 * Returns the size of each column. Columns have different widths only on wide screens, and in the page of a
 * browser.
 */
export function getContentWidths(
	containerWidth: number,
	widths: readonly Width[],
	fontSize?: number,
	isInPage = false,
): { width: number; maxWidth: number }[] {
	const inRow = getColumnsInRow(containerWidth, widths.length, isInPage);
	const room = calculateContainerWidth(containerWidth, inRow);
	const points = toPoints(widths, containerWidth, fontSize);
	const total = sum(points);
	if (containerWidth <= (isInPage ? mobile : medium) || total === 0) {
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

import { DEVICE_MOBILE, DEVICE_TABLET, type Device } from '../devices';

/** The margin that a list of blocks leaves on the left and on the right of each block. */
export const BLOCK_MARGIN = 16;

/** The width that each column loses to the gaps, by the number of columns in a line. */
const GAP_SHARES: Readonly<Record<number, number>> = { 2: 16, 3: 22, 4: 24 };

/**
 * Returns the width of a column in the editor. The columns are divided into the same lines as with their
 * default spans.
 */
export function getColumnWidth(
	count: number,
	index: number,
	width: number,
	device: Device,
): number {
	const isTablet = device === DEVICE_TABLET;
	if (device === DEVICE_MOBILE || !GAP_SHARES[count] || (isTablet && count === 3 && index === 2)) {
		return Math.max(0, width);
	}
	const inLine = isTablet ? 2 : count;
	return Math.max(0, Math.floor(width / inLine) - GAP_SHARES[inLine]!);
}

import { DEVICE_MOBILE, DEVICE_TABLET, type Device } from '../devices';

/** What a list keeps free on either side of each block. */
export const BLOCK_MARGIN = 16;

/** What each of so many columns in a line gives up for the gaps between them. */
const GAP_SHARES: Readonly<Record<number, number>> = { 2: 16, 3: 22, 4: 24 };

/** How wide a column is drawn, so that the lines break as they do with the usual spans. */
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

// The classes of devices. Each has a grid of its own.
export const DEVICE_DESKTOP = 'Desktop';
export const DEVICE_TABLET = 'Tablet';
export const DEVICE_MOBILE = 'Mobile';
export const DEVICE_BREAKPOINTS = [DEVICE_DESKTOP, DEVICE_TABLET, DEVICE_MOBILE] as const;
export const MAX_COLUMNS = 4;

export type Device = (typeof DEVICE_BREAKPOINTS)[number];

/** The attributes that place the columns: the span of each, and the number of empty cells before it. */
export type Placements = {
	[name: `column${number}${string}${'Span' | 'Offset'}`]: number | undefined;
};

export const getSpanForDevice = (index: number, device: string) =>
	`column${index + 1}${device}Span` as const;

export const getOffsetForDevice = (index: number, device: string) =>
	`column${index + 1}${device}Offset` as const;

/** Returns the number of cells in a row of the grid. */
export const getGridWidth = (device: string): number =>
	device === DEVICE_TABLET ? 8 : device === DEVICE_MOBILE ? 4 : 12;

/** @public */
export const getGridRows = (device: string): number =>
	device === DEVICE_TABLET ? 2 : device === DEVICE_MOBILE ? 4 : 1;

/** Returns the number of cells in all rows that this many columns fill. */
export function getGridMax(device: string, columns: number): number {
	const rows = device === DEVICE_MOBILE ? columns : device === DEVICE_TABLET && columns > 2 ? 2 : 1;
	return rows * getGridWidth(device);
}

/** Returns the number of cells that a column spans if its attributes don't say. */
export function getDefaultSpan(device: string, columns: number, index: number): number {
	if (device === DEVICE_TABLET) {
		return columns === 1 || (columns === 3 && index === 2) ? 8 : 4;
	}
	return device === DEVICE_MOBILE ? 4 : 12 / columns;
}

/** Returns every pair of a column and a device, in the order in which the grid's attributes are saved. */
export const eachPlace = (columns: number): [index: number, device: Device][] =>
	Array.from({ length: columns }, (_, index) =>
		DEVICE_BREAKPOINTS.map((device): [number, Device] => [index, device]),
	).flat();

// The grid that each class of device has.
export const DEVICE_DESKTOP = 'Desktop';
export const DEVICE_TABLET = 'Tablet';
export const DEVICE_MOBILE = 'Mobile';
export const DEVICE_BREAKPOINTS = [DEVICE_DESKTOP, DEVICE_TABLET, DEVICE_MOBILE] as const;
export const MAX_COLUMNS = 4;

export type Device = (typeof DEVICE_BREAKPOINTS)[number];

/** The attributes that place the columns: their spans, and the empty cells before them. */
export type Placements = {
	[name: `column${number}${string}${'Span' | 'Offset'}`]: number | undefined;
};

export const getSpanForDevice = (index: number, device: string) =>
	`column${index + 1}${device}Span` as const;

export const getOffsetForDevice = (index: number, device: string) =>
	`column${index + 1}${device}Offset` as const;

/** The cells of a row. */
export const getGridWidth = (device: string): number =>
	device === DEVICE_TABLET ? 8 : device === DEVICE_MOBILE ? 4 : 12;

/** @public */
export const getGridRows = (device: string): number =>
	device === DEVICE_TABLET ? 2 : device === DEVICE_MOBILE ? 4 : 1;

/** The cells of all rows that so many columns take. */
export function getGridMax(device: string, columns: number): number {
	const rows = device === DEVICE_MOBILE ? columns : device === DEVICE_TABLET && columns > 2 ? 2 : 1;
	return rows * getGridWidth(device);
}

/** The cells of a column that names no span. */
export function getDefaultSpan(device: string, columns: number, index: number): number {
	if (device === DEVICE_TABLET) {
		return columns === 1 || (columns === 3 && index === 2) ? 8 : 4;
	}
	return device === DEVICE_MOBILE ? 4 : 12 / columns;
}

/** Each of so many columns on each device, in the order of their attributes. */
export const eachPlace = (columns: number): [index: number, device: Device][] =>
	Array.from({ length: columns }, (_, index) =>
		DEVICE_BREAKPOINTS.map((device): [number, Device] => [index, device]),
	).flat();

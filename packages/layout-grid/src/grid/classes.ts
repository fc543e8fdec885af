// The class names by which a theme's style sheet lays out the columns.
import {
	DEVICE_BREAKPOINTS,
	type Placements,
	getDefaultSpan,
	getGridWidth,
	getOffsetForDevice,
	getSpanForDevice,
} from '../devices';

/** Class names, each with whether it is written. They are written in the order of the keys. */
type ClassSet = Record<string, boolean>;

type Aligned = { verticalAlignment?: string | null };
type Layout = Placements & Aligned & { gutterSize?: string; addGutterEnds?: boolean };

const GUTTER = 'vt-block-zephra-layout-gutter__';

/**
 * Returns the classes that place each column in a device's grid. `infix` follows the column's number in each
 * class name.
 */
function placeColumns(device: string, columns: number, layout: Layout, infix: string): ClassSet {
	const classes: ClassSet = {};
	const width = getGridWidth(device);
	let position = 0;
	for (let index = 0; index < columns; index++) {
		const span = layout[getSpanForDevice(index, device)] || getDefaultSpan(device, columns, index);
		position += layout[getOffsetForDevice(index, device)] || 0;
		const prefix = `column${index + 1}${infix}-grid__`;
		classes[`${prefix}span-${span}`] = true;
		if (position % width > 0) {
			classes[`${prefix}start-${(position % width) + 1}`] = true;
		}
		classes[`${prefix}row-${Math.floor(position / width) + 1}`] = true;
		position += span;
	}
	return classes;
}

/** Returns the classes that are saved with the grid. They place its columns on all devices. */
export function getAsCSS(columns: number, layout: Layout = {}): ClassSet {
	const { addGutterEnds, verticalAlignment } = layout;
	const classes: ClassSet = {};
	for (const device of DEVICE_BREAKPOINTS) {
		Object.assign(classes, placeColumns(device, columns, layout, `-${device.toLowerCase()}`));
	}
	if (!addGutterEnds) {
		classes[`${GUTTER}nowrap`] = true;
	}
	if (verticalAlignment && verticalAlignment !== 'top') {
		classes[`are-vertically-aligned-${verticalAlignment}`] = true;
	}
	return classes;
}

/** Returns the classes with which the browser's editor previews the grid on one device. */
export function getAsEditorCSS(
	device: string,
	columns: number,
	layout: Layout = {},
	columnAttributes: readonly Aligned[] = [],
): ClassSet {
	const classes = placeColumns(device, columns, layout, '');
	columnAttributes.slice(0, columns).forEach(({ verticalAlignment }, index) => {
		if (verticalAlignment && verticalAlignment !== layout.verticalAlignment) {
			classes[`column${index + 1}-grid__valign-${verticalAlignment}`] = true;
		}
	});
	return classes;
}

export const getGutterClasses = ({ addGutterEnds, gutterSize }: Layout): ClassSet => ({
	[`${GUTTER}nowrap`]: !addGutterEnds,
	...Object.fromEntries(
		['none', 'small', 'medium', 'huge'].map((size) => [GUTTER + size, gutterSize === size]),
	),
});

// The spans in these names can be fractions: a stored grid may have more columns than the phone offers.
const GENERATED = [
	/column\d+-\w*-grid__\w*-[\d.]*/g,
	/column\d+-grid__\w*-[\d.]*/g,
	/vt-block-zephra-layout-gutter__\w*/,
	/is-vertically-aligned-\w*/,
	/is-style-[A-Za-z_-]*/,
	/are-vertically-aligned-\w*/,
];

/**
 * Removes the generated classes from a grid's class names. The parser takes them for the user's own classes
 * in every stored grid.
 */
export const removeGridClasses = (className: string | undefined): string | undefined =>
	className &&
	GENERATED.reduce((rest, pattern) => rest.replace(pattern, ''), className)
		.replace(/\s+/g, ' ')
		.trim();

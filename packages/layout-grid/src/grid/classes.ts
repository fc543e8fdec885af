// A theme's style sheet lays the columns out by these classes.
import {
	DEVICE_BREAKPOINTS,
	type Placements,
	getDefaultSpan,
	getGridWidth,
	getOffsetForDevice,
	getSpanForDevice,
} from '../devices';

/** The names whose flag is set are written, in this order. */
type ClassSet = Record<string, boolean>;

type Aligned = { verticalAlignment?: string | null };
type Layout = Placements & Aligned & { gutterSize?: string; addGutterEnds?: boolean };

const GUTTER = 'vt-block-zephra-layout-gutter__';

/** Where each column stands on a device; `infix` follows the column's number in the names. */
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

/** The saved classes, for all devices. */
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

/** The classes with which a browser's editor shows the grid as one device would. */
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

// A stored grid may have more columns than a phone offers: their spans can be fractions.
const GENERATED = [
	/column\d+-\w*-grid__\w*-[\d.]*/g,
	/column\d+-grid__\w*-[\d.]*/g,
	/vt-block-zephra-layout-gutter__\w*/,
	/is-vertically-aligned-\w*/,
	/is-style-[A-Za-z_-]*/,
	/are-vertically-aligned-\w*/,
];

/** Without the generated classes, which the parser takes for custom ones in every stored grid. */
export const removeGridClasses = (className: string | undefined): string | undefined =>
	className &&
	GENERATED.reduce((rest, pattern) => rest.replace(pattern, ''), className)
		.replace(/\s+/g, ' ')
		.trim();

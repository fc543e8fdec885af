import { INK } from '@veltrane/drawing';

const light = {
	/** The post, and the screen behind it. */
	background: '#fff',
	/** Sheets, bars and menus. */
	surface: '#fff',
	/** A box within the post: a placeholder, a piece of code. */
	well: '#f3f6f8',
	/** A quiet control on any of these. */
	fill: '#0000000a',
	/** A control that is switched on. */
	pressed: '#0000001e',
	/** The chosen one of things that lie side by side on a fill. */
	raised: '#fff',
	/** Lies over a picture that a text has to be read on. */
	veil: '#fffc',

	text: INK.light as string,
	heading: '#000d',
	/** What explains, and what stands in an empty field: as readable as the text itself. */
	secondaryText: '#4f748e',
	/** An icon that stands beside a label; an icon that is a control by itself has the text's colour. */
	icon: '#7b9ab1',
	/** What can be pressed, and what is chosen. */
	accent: '#2271b1',
	danger: '#d63638',
	warning: '#9d6e00',

	/** Between the rows of a sheet. */
	separator: '#e8eaeb',
	/** Around or beside controls. */
	outline: '#0000003f',
	/** Around what is written in: nothing else may tell where that is. */
	field: '#8c8c8c',
	/** A label that floats over everything, the same in both schemes. */
	bubble: '#2c2c2d',
	/** A message that comes and goes over the content. */
	notice: '#f4f4f4',
	noticeText: '#212121',
};

export type Colors = typeof light;

const dark: Colors = {
	background: '#000',
	surface: '#2e2e2e',
	well: '#1d2327',
	fill: '#ffffff14',
	pressed: '#ffffff3f',
	raised: '#ffffff3f',
	veil: '#0009',

	text: INK.dark,
	heading: '#fffd',
	secondaryText: '#a7aaad',
	icon: '#c3c4c7',
	accent: '#5c9fdc',
	danger: '#f86368',
	warning: '#deb100',

	separator: '#3c434a',
	outline: '#ffffff3f',
	field: '#7c7c7c',
	bubble: '#2c2c2d',
	notice: '#2a2a2a',
	noticeText: '#fff',
};

/** The colours of the interface by what they are for, in each colour scheme. */
export const colors = { light, dark };

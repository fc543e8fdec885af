import { INK } from '@veltrane/drawing';

const light = {
	/** The background of the post, and of the screen behind the post. */
	background: '#fff',
	/** The background of sheets, bars and menus. */
	surface: '#fff',
	/** The background of a box within the post, such as a placeholder or a piece of code. */
	well: '#f3f6f8',
	/** The background of an inconspicuous control, on any of the colours above. */
	fill: '#0000000a',
	/** The background of a control that is switched on. */
	pressed: '#0000001e',
	/** The background of the selected option, where options lie side by side on a `fill`. */
	raised: '#fff',
	/** Covers a picture, so that the text over it can be read. */
	veil: '#fffc',

	text: INK.light as string,
	heading: '#000d',
	/** Explanations and placeholders. They must be as readable as the text itself. */
	secondaryText: '#4f748e',
	/** An icon beside a label. An icon that is a control by itself has the colour `text`. */
	icon: '#7b9ab1',
	/** Controls that can be pressed, and selected options. */
	accent: '#2271b1',
	danger: '#d63638',
	warning: '#9d6e00',

	/** The lines between the rows of a sheet. */
	separator: '#e8eaeb',
	/** The lines around or beside controls. */
	outline: '#0000003f',
	/** The border of a text field. It must be easy to see, because nothing else may show where the field is. */
	field: '#8c8c8c',
	/** The background of a label that floats over everything. It is the same in both schemes. */
	bubble: '#2c2c2d',
	/** The background of a message that is shown over the content for a while. */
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

/** The colours of the interface in each colour scheme, named by their purpose. */
export const colors = { light, dark };

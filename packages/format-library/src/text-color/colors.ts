import {
	getColorClassName,
	getColorObjectByClassName,
	type PresetColor,
} from '@veltrane/block-editor/supports';
import {
	applyFormat,
	getActiveFormat,
	removeFormat,
	type RichTextValue,
} from '@veltrane/rich-text';

export const TEXT_COLOR = 'core/text-color';

type Palette = readonly PresetColor[];

export interface ActiveColors {
	color?: string;
	backgroundColor?: string;
}

/**
 * The background that is written if the text has no background colour. Without it, browsers draw a `<mark>`
 * element yellow.
 */
export const transparentValue = 'rgba(0, 0, 0, 0)';

const isTransparent = (color: string) =>
	color.replaceAll(' ', '') === transparentValue.replaceAll(' ', '');

type Declaration = readonly [property: string, value: string];

/** Returns the declarations of a style attribute. Semicolons within parentheses don't separate declarations. */
const readStyle = (style = ''): Declaration[] =>
	style.split(/;(?![^(]*\))/).flatMap((declaration) => {
		const [property = '', ...value] = declaration.split(':');
		return value.length > 0 ? [[property.trim(), value.join(':').trim()]] : [];
	});

function parseColorStyle(style?: string): ActiveColors {
	const colors: ActiveColors = {};
	for (const [property, value] of readStyle(style)) {
		if (property === 'color') {
			colors.color = value;
		} else if (property === 'background-color' && !isTransparent(value)) {
			colors.backgroundColor = value;
		}
	}
	return colors;
}

/** Returns the palette's colour that one of the classes names, or nothing if no class names one. */
export function parseClassName(
	className: string | undefined,
	palette: Palette,
): Pick<ActiveColors, 'color'> {
	const entry = getColorObjectByClassName(palette, className);
	return entry ? { color: entry.color } : {};
}

/**
 * Returns the colours that a format's attributes set. If a class names a colour of the palette, the palette's
 * present value of that colour is returned.
 */
export const readColors = (
	{ style, class: className }: { style?: string; class?: string } = {},
	palette: Palette,
): ActiveColors => ({ ...parseColorStyle(style), ...parseClassName(className, palette) });

/** Returns the colours that the format of this type sets at the selection. */
export const getActiveColors = (
	value: RichTextValue,
	type: string,
	palette: Palette,
): ActiveColors => readColors(getActiveFormat(value, type)?.attributes, palette);

const namesTextColor = (className: string) =>
	/^has-.+-color$/.test(className) && !className.endsWith('-background-color');

/** The colours of a format as its `style` and `class` attributes spell them. */
interface Written extends ActiveColors {
	colorClasses: readonly (string | undefined)[];
}

/** Changes the colours of the selection's format. Its other styles, classes and attributes stay as they were. */
function writeColors(value: RichTextValue, type: string, changes: Partial<Written>): RichTextValue {
	const {
		style,
		class: className = '',
		...others
	} = getActiveFormat(value, type)?.attributes ?? {};
	const names = className.split(' ');
	const { backgroundColor, color, colorClasses } = {
		...parseColorStyle(style),
		colorClasses: names.filter(namesTextColor),
		...changes,
	};
	if (!backgroundColor && !color && !colorClasses.some(Boolean)) {
		return removeFormat(value, type);
	}
	const declarations: Declaration[] = [
		['background-color', backgroundColor || transparentValue],
		...(color ? [['color', color] as const] : []),
		...readStyle(style).filter(
			([property]) => property !== 'background-color' && property !== 'color',
		),
	];
	const classes = [...colorClasses, ...names.filter((name) => !namesTextColor(name))].filter(
		Boolean,
	);
	return applyFormat(value, {
		type,
		attributes: {
			...others,
			style: declarations.map((declaration) => declaration.join(':')).join(';'),
			...(classes.length > 0 && { class: classes.join(' ') }),
		},
	});
}

const classOf = (color: string | undefined, palette: Palette) =>
	getColorClassName('color', palette.find((entry) => entry.color === color)?.slug);

/**
 * Gives the selected text this colour. Without a colour, removes the format, and with it any background
 * colour.
 */
export const applyTextColors = (
	value: RichTextValue,
	type: string,
	palette: Palette,
	color: string | undefined,
): RichTextValue =>
	color
		? writeColors(value, type, { color, colorClasses: [classOf(color, palette)] })
		: removeFormat(value, type);

/**
 * Changes the text colour or the background colour as the browser's edition saves them: the format stays as
 * long as one of the two is set, and a text colour of the palette is written as a class alone.
 */
export function applyHighlight(
	value: RichTextValue,
	type: string,
	palette: Palette,
	change: ActiveColors,
): RichTextValue {
	const colorClass = classOf(change.color, palette);
	return writeColors(value, type, {
		...change,
		...('color' in change && {
			color: colorClass ? undefined : change.color,
			colorClasses: [colorClass],
		}),
	});
}

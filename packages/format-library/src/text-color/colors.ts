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

/** Written where a text has no background of its own: the element's usual one is yellow. */
export const transparentValue = 'rgba(0, 0, 0, 0)';

const isTransparent = (color: string) =>
	color.replaceAll(' ', '') === transparentValue.replaceAll(' ', '');

type Declaration = readonly [property: string, value: string];

/** The declarations of a style attribute; a semicolon in brackets ends none. */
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

/** The colour that a class of the palette stands for; none where no class is of it. */
export function parseClassName(
	className: string | undefined,
	palette: Palette,
): Pick<ActiveColors, 'color'> {
	const entry = getColorObjectByClassName(palette, className);
	return entry ? { color: entry.color } : {};
}

/** The colours that a format's attributes give its text. A colour of the palette follows the palette. */
export const readColors = (
	{ style, class: className }: { style?: string; class?: string } = {},
	palette: Palette,
): ActiveColors => ({ ...parseColorStyle(style), ...parseClassName(className, palette) });

/** The colours of the format of this type at the selection. */
export const getActiveColors = (
	value: RichTextValue,
	type: string,
	palette: Palette,
): ActiveColors => readColors(getActiveFormat(value, type)?.attributes, palette);

const namesTextColor = (className: string) =>
	/^has-.+-color$/.test(className) && !className.endsWith('-background-color');

/** How a format's attributes say its colours. */
interface Written extends ActiveColors {
	colorClasses: readonly (string | undefined)[];
}

/** The format with these in place of what it had; its other styles, classes and attributes stay. */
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

/** The value with the selection in this colour. Without one the format goes, and with it any background. */
export const applyTextColors = (
	value: RichTextValue,
	type: string,
	palette: Palette,
	color: string | undefined,
): RichTextValue =>
	color
		? writeColors(value, type, { color, colorClasses: [classOf(color, palette)] })
		: removeFormat(value, type);

/** A browser's way: the format stays while either colour does, and a class alone names a colour of the palette. */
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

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

/** The value with the selection in this colour. Without one the format goes, and with it any background. */
export function applyTextColor(
	value: RichTextValue,
	type: string,
	palette: Palette,
	color: string | undefined,
): RichTextValue {
	if (!color) {
		return removeFormat(value, type);
	}
	const {
		style,
		class: className = '',
		...others
	} = getActiveFormat(value, type)?.attributes ?? {};
	const { backgroundColor = transparentValue } = parseColorStyle(style);
	const declarations: Declaration[] = [
		['background-color', backgroundColor],
		['color', color],
		...readStyle(style).filter(
			([property]) => property !== 'background-color' && property !== 'color',
		),
	];
	const slug = palette.find((entry) => entry.color === color)?.slug;
	const classes = [
		getColorClassName('color', slug),
		...className.split(' ').filter((name) => !namesTextColor(name)),
	].filter(Boolean);
	return applyFormat(value, {
		type,
		attributes: {
			...others,
			style: declarations.map((declaration) => declaration.join(':')).join(';'),
			...(classes.length > 0 && { class: classes.join(' ') }),
		},
	});
}

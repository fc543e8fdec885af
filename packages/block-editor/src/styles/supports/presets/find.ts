import type { PresetColor, PresetFontSize, PresetGradient } from '../../../store/settings';
import { parseColor } from '../../config/parse-color';
import { getColorClassName } from './class-names';

type Palette = readonly PresetColor[] | undefined;

/** The colour that a block holds: the palette's under the slug, else the block's own. */
export const getColorObjectByAttributeValues = (
	palette: Palette,
	slug: string | undefined,
	customColor?: string,
): Partial<PresetColor> =>
	(slug && palette?.find((color) => color.slug === slug)) || { color: customColor };

export const getColorObjectByColorValue = (
	palette: Palette,
	value: string | undefined,
): PresetColor | undefined => palette?.find(({ color }) => color === value);

/** The colour that the last class of the palette gives a text. */
export const getColorObjectByClassName = (
	palette: Palette,
	className: string | undefined,
): PresetColor | undefined =>
	className
		?.split(' ')
		.flatMap((name) => palette?.find(({ slug }) => getColorClassName('color', slug) === name) ?? [])
		.at(-1);

/** The colour of the palette that stands out the most against another one. */
export function getMostReadableColor(palette: Palette, value: string): string | undefined {
	const contrasts = (palette ?? []).map(({ color }) => parseColor(color)?.contrast(value) ?? 0);
	return palette?.[contrasts.indexOf(Math.max(...contrasts))]?.color;
}

type Gradients = readonly PresetGradient[] | undefined;

export const getGradientValueBySlug = (
	gradients: Gradients,
	slug: string | undefined,
): string | undefined => gradients?.find((gradient) => gradient.slug === slug)?.gradient;

export const getGradientObjectByGradientValue = (
	gradients: Gradients,
	value: string | undefined,
): PresetGradient | undefined => gradients?.find(({ gradient }) => gradient === value);

export const getGradientSlugByValue = (
	gradients: Gradients,
	value: string | undefined,
): string | undefined => getGradientObjectByGradientValue(gradients, value)?.slug;

type FontSizes = readonly PresetFontSize[] | undefined;

/** The font size that a block holds: the theme's under the slug, else the block's own. */
export const getFontSize = (
	fontSizes: FontSizes,
	slug: string | undefined,
	customSize?: PresetFontSize['size'],
): Partial<PresetFontSize> =>
	(slug && fontSizes?.find((fontSize) => fontSize.slug === slug)) || { size: customSize };

/** The theme's font size of exactly this size; without one, the size alone. */
export const getFontSizeObjectByValue = (
	fontSizes: FontSizes,
	size: PresetFontSize['size'] | undefined,
): Partial<PresetFontSize> => fontSizes?.find((fontSize) => fontSize.size === size) ?? { size };

/**
 * The colour under the slug in any of the groups, else the one of this value, else the value alone.
 *
 * @public
 */
export function getMultiOriginColor({
	colors: groups,
	namedColor,
	customColor,
}: {
	colors: readonly { colors: readonly PresetColor[] }[];
	namedColor?: string;
	customColor?: string;
}): Partial<PresetColor> {
	const palette = groups.flatMap(({ colors }) => colors);
	const named = palette.find(({ slug }) => slug === namedColor);
	return named ?? getColorObjectByColorValue(palette, customColor) ?? { color: customColor };
}

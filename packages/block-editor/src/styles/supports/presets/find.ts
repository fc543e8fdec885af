import { parseColor } from '@veltrane/components/plain';
import type { PresetColor, PresetFontSize, PresetGradient } from '../../../store/settings';
import { getColorClassName } from './class-names';

type Palette = readonly PresetColor[] | undefined;

/** Returns a block's colour: the palette's colour with this slug, else the block's custom colour. */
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

/** Returns the palette's text colour that a list of classes names; if there are several, the last. */
export const getColorObjectByClassName = (
	palette: Palette,
	className: string | undefined,
): PresetColor | undefined =>
	className
		?.split(' ')
		.flatMap((name) => palette?.find(({ slug }) => getColorClassName('color', slug) === name) ?? [])
		.at(-1);

/** Returns the palette's colour with the highest contrast to another colour. */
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

/** Returns a block's font size: the theme's with this slug, else the block's custom size. */
export const getFontSize = (
	fontSizes: FontSizes,
	slug: string | undefined,
	customSize?: PresetFontSize['size'],
): Partial<PresetFontSize> =>
	(slug && fontSizes?.find((fontSize) => fontSize.slug === slug)) || { size: customSize };

/** Returns the theme's font size of exactly this size, or an object with the size alone. */
export const getFontSizeObjectByValue = (
	fontSizes: FontSizes,
	size: PresetFontSize['size'] | undefined,
): Partial<PresetFontSize> => fontSizes?.find((fontSize) => fontSize.size === size) ?? { size };

/**
 * Returns the colour with the slug `namedColor` from any group, else the colour with the value `customColor`,
 * else an object with that value alone.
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

import type { Block } from '@veltrane/blocks';
import type { PresetColor, PresetFontSize } from '../../store/settings';
import { getOwnValue } from './own-values';
import { toPhoneColor } from './phone-colors';
import type { BaseStyles } from './types';

type Attributes = Block['attributes'];

/** The style that a block's native views are drawn with. Inner blocks inherit it. */
export interface MergedStyle {
	/** The theme's styles, before those of any block are merged in. */
	readonly baseColors?: Pick<BaseStyles, 'color' | 'typography' | 'elements' | 'blocks'>;
	readonly padding?: number;
	readonly color?: string;
	readonly backgroundColor?: string;
	readonly linkColor?: string;
	readonly placeholderColor?: string;
	readonly fontSize?: string | number;
	readonly lineHeight?: string | number;
	readonly [attribute: string]: unknown;
}

/** The block attributes that influence the block's merged style. */
export const BLOCK_STYLE_ATTRIBUTES = [
	'textColor',
	'backgroundColor',
	'style',
	'color',
	'fontSize',
] as const;

/** By a colour's name in block attributes and in the theme: its name in the styles of native views. */
const COLOR_KEYS: Readonly<Record<string, string>> = {
	textColor: 'color',
	text: 'color',
	background: 'backgroundColor',
	link: 'linkColor',
	placeholder: 'placeholderColor',
};

/** The padding between a block's background and its text. */
const BACKGROUND_PADDING = 12;

const isResolved = (value: unknown): value is string =>
	typeof value === 'string' && value !== 'undefined';

/** Returns the theme's colours of the page. A reference that leads nowhere leaves its colour out. */
export const getPageColors = (theme?: Pick<BaseStyles, 'color'> | null): BaseStyles['color'] =>
	theme?.color &&
	Object.fromEntries(Object.entries(theme.color).filter(([, value]) => isResolved(value)));

export function pickStyleAttributes(attributes: Attributes = {}): Attributes {
	const picked: Attributes = {};
	for (const name of BLOCK_STYLE_ATTRIBUTES) {
		if (name in attributes) {
			picked[name] = attributes[name];
		}
	}
	return picked;
}

export function getBlockColors(
	blockStyleAttributes: Attributes,
	defaultColors: readonly PresetColor[],
	blockName?: string,
	baseGlobalStyles?: BaseStyles | null,
): Record<string, string> {
	const colors: Record<string, string> = {};
	const theme = baseGlobalStyles?.blocks?.[blockName ?? ''];
	const textColor = baseGlobalStyles?.styles?.color?.text;
	if (theme?.color) {
		for (const [key, value] of Object.entries(theme.color)) {
			const name = COLOR_KEYS[key];
			if (name && isResolved(value)) {
				const own = blockStyleAttributes.style?.color?.[key];
				colors[name] = getOwnValue(own, { colors: defaultColors }) || value;
			}
		}
	} else if (textColor) {
		colors.color = textColor;
	}
	const linkColor = theme?.elements?.link?.color?.text;
	if (isResolved(linkColor)) {
		colors.linkColor = linkColor;
	}
	for (const [key, value] of Object.entries(blockStyleAttributes)) {
		if (typeof value !== 'string') {
			continue;
		}
		const color = value.startsWith('#')
			? value
			: toPhoneColor(defaultColors.find(({ slug }) => slug === value)?.color);
		if (color) {
			colors[COLOR_KEYS[key] ?? key] = color;
		}
	}
	if (colors.color) {
		colors.placeholderColor = colors.color;
	}
	return colors;
}

export function getBlockPaddings(
	mergedStyle: MergedStyle,
	wrapperPropsStyle: MergedStyle | undefined,
	blockStyleAttributes: Attributes,
	blockColors: Readonly<Record<string, string>>,
): { padding?: number } {
	const hasBackground = Boolean(
		wrapperPropsStyle?.backgroundColor ||
		blockStyleAttributes.backgroundColor ||
		blockColors.backgroundColor,
	);
	if (!mergedStyle.padding && hasBackground) {
		return { padding: BACKGROUND_PADDING };
	}
	// An inherited padding belongs to the container's background, so a block without a background drops it.
	return mergedStyle.padding && !hasBackground ? { padding: undefined } : {};
}

export function getBlockTypography(
	blockStyleAttributes: Attributes,
	fontSizes: readonly PresetFontSize[],
	blockName?: string,
	baseGlobalStyles?: BaseStyles | null,
): { fontSize?: string | number; lineHeight?: string | number } {
	const typography: ReturnType<typeof getBlockTypography> = {};
	const sizeOf = (slug: unknown) => fontSizes.find((entry) => entry.slug === slug)?.size;
	const theme = baseGlobalStyles?.blocks?.[blockName ?? '']?.typography;
	const own = blockStyleAttributes.style?.typography;
	const ownHeight = getOwnValue(own?.lineHeight, {});
	const themeSize = theme?.fontSize;
	const candidates = [
		themeSize && (parseInt(String(themeSize), 10) ? themeSize : sizeOf(themeSize)),
		baseGlobalStyles && blockStyleAttributes.fontSize && sizeOf(blockStyleAttributes.fontSize),
		getOwnValue(own?.fontSize, { fontSizes }),
	];
	const fontSize = candidates.findLast(Boolean);
	const lineHeight = ownHeight || theme?.lineHeight;
	if (fontSize) {
		typography.fontSize = fontSize;
	}
	if (lineHeight) {
		typography.lineHeight = lineHeight;
	}
	return typography;
}

/**
 * Merges a block's style: the block's own styles override those of its containers, which override the
 * theme's.
 */
export function getMergedGlobalStyles(
	baseGlobalStyles: BaseStyles | null | undefined,
	globalStyle: MergedStyle,
	wrapperPropsStyle: MergedStyle | undefined,
	blockAttributes: Attributes,
	defaultColors: readonly PresetColor[],
	blockName?: string,
	fontSizes: readonly PresetFontSize[] = [],
): MergedStyle {
	const inherited = {
		baseColors: {
			color: getPageColors(baseGlobalStyles),
			typography: baseGlobalStyles?.typography,
			elements: { link: baseGlobalStyles?.elements?.link },
			blocks: { 'core/button': baseGlobalStyles?.blocks?.['core/button'] },
		},
		...globalStyle,
		...pickStyleAttributes(wrapperPropsStyle),
	};
	const own = pickStyleAttributes(blockAttributes);
	const colors = getBlockColors(own, defaultColors, blockName, baseGlobalStyles);
	return {
		...inherited,
		...getBlockPaddings(inherited, wrapperPropsStyle, own, colors),
		...colors,
		...getBlockTypography(own, fontSizes, blockName, baseGlobalStyles),
	};
}

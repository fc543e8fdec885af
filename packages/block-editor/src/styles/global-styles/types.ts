import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import type { ByOrigin } from '../config/types';

export interface ThemeColors {
	palette?: ByOrigin<PresetColor>;
	gradients?: ByOrigin<PresetGradient>;
	text?: boolean;
	background?: boolean;
	defaultPalette?: boolean;
	defaultGradients?: boolean;
	[other: string]: unknown;
}

/** The theme's settings in the form that the host sends. */
export interface ThemeFeatures {
	color?: ThemeColors;
	typography?: { fontSizes?: ByOrigin<PresetFontSize> };
	custom?: Readonly<Record<string, unknown>>;
	spacing?: Readonly<Record<string, unknown>>;
}

type ColorValues = Readonly<Record<string, string | undefined>>;

interface ThemeElements {
	link?: { color?: { text?: string } };
}

export interface BlockTheme {
	color?: ColorValues;
	typography?: { fontSize?: string | number; lineHeight?: string | number };
	elements?: ThemeElements;
}

/** The theme's styles, with every reference replaced by its value. */
export interface BaseStyles {
	color?: ColorValues;
	typography?: BlockTheme['typography'];
	elements?: ThemeElements;
	blocks?: Readonly<Record<string, BlockTheme | undefined>>;
	/** Some themes nest their styles in a second `styles` member. */
	styles?: BlockTheme;
}

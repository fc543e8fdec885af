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

/** The theme's settings, as the host sends them. */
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

interface BlockTheme {
	color?: ColorValues;
	typography?: { fontSize?: string | number; lineHeight?: string | number };
	elements?: ThemeElements;
}

/** The theme's look, every reference in it replaced by its value. */
export interface BaseStyles {
	color?: ColorValues;
	typography?: BlockTheme['typography'];
	elements?: ThemeElements;
	blocks?: Readonly<Record<string, BlockTheme | undefined>>;
	/** Some themes wrap their tree once more. */
	styles?: { color?: { text?: string } };
}

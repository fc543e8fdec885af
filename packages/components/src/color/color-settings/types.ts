import type { PaletteColor, PaletteGradient } from '../color-palette';

/** What a colour setting hands to the screens on which it is changed. */
export interface ColorSettingsParams {
	defaultSettings: {
		colors?: ReadonlyArray<{ name: string; colors: readonly PaletteColor[] }>;
		gradients?: ReadonlyArray<{ name: string; gradients: readonly PaletteGradient[] }>;
		/** By them swatches are named, and custom colours are told from those of the theme. */
		allAvailableColors?: readonly PaletteColor[];
	};
	/** A colour, or a gradient. */
	colorValue?: string;
	gradientValue?: string;
	onColorChange?: (color: string | undefined) => void;
	/** Without it only plain colours are offered. */
	onGradientChange?: (gradient: string) => void;
	onColorCleared?: () => void;
	label?: string;
	/** Whether the screen stands without its heading. */
	hideNavigation?: boolean;
}

/** What the palette hands to the screens on which a value is made. */
export interface CustomValueParams {
	currentValue?: string;
	isGradientColor: boolean;
	setColor: (value: string | undefined) => void;
}

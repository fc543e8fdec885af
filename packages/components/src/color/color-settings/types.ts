import type { PaletteColor, PaletteGradient } from '../color-palette';

/** The parameters of the screens that change a colour setting. */
export interface ColorSettingsParams {
	defaultSettings: {
		colors?: ReadonlyArray<{ name: string; colors: readonly PaletteColor[] }>;
		gradients?: ReadonlyArray<{ name: string; gradients: readonly PaletteGradient[] }>;
		/** The colours that give swatches their names. A colour that isn't among them is a custom colour. */
		allAvailableColors?: readonly PaletteColor[];
	};
	/** The current colour. If a gradient is selected instead, `gradientValue` is set. */
	colorValue?: string;
	gradientValue?: string;
	onColorChange?: (color: string | undefined) => void;
	/** Called with the selected gradient. Without this function, only plain colours are offered. */
	onGradientChange?: (gradient: string) => void;
	onColorCleared?: () => void;
	label?: string;
	/** Whether the heading and the back button are hidden. */
	hideNavigation?: boolean;
}

/** The parameters with which the palette opens the screens for custom colours and gradients. */
export interface CustomValueParams {
	currentValue?: string;
	isGradientColor: boolean;
	setColor: (value: string | undefined) => void;
}

export type ColorScheme = 'light' | 'dark';

/**
 * Returns the light style or, in the dark scheme, the light style with the dark one merged over it. The same
 * pair of styles always gives the same object, so that a view's `style` doesn't change just because the view
 * is rendered again.
 */
export type GetStylesFromColorScheme = <Light extends object, Dark extends object>(
	light: Light,
	dark: Dark,
) => Light & Partial<Omit<Dark, keyof Light>>;

const overlays = new WeakMap<object, WeakMap<object, object>>();

function overlay(light: object | undefined, dark: object | undefined): object | undefined {
	if (!light || !dark) {
		return light ?? dark;
	}
	let byDark = overlays.get(light);
	if (!byDark) {
		byDark = new WeakMap();
		overlays.set(light, byDark);
	}
	let style = byDark.get(dark);
	if (!style) {
		style = { ...light, ...dark };
		byDark.set(dark, style);
	}
	return style;
}

/** The function `getStylesFromColorScheme` for each scheme. */
export const stylePickers: Record<ColorScheme, GetStylesFromColorScheme> = {
	light: ((light: object) => light) as GetStylesFromColorScheme,
	dark: overlay as GetStylesFromColorScheme,
};

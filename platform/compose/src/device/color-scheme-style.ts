export type ColorScheme = 'light' | 'dark';

/**
 * The light style, or in the dark scheme the light style with the dark one laid over it. The same
 * pair always gives the same object, so that a view's style prop doesn't change by being drawn.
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

/** `getStylesFromColorScheme` of each scheme. */
export const stylePickers: Record<ColorScheme, GetStylesFromColorScheme> = {
	light: ((light: object) => light) as GetStylesFromColorScheme,
	dark: overlay as GetStylesFromColorScheme,
};

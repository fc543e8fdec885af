import { parseColor } from '@veltrane/components/plain';
import { stylePickers, usePreferredColorScheme } from '@veltrane/compose';
import { withWeakMapCache } from '@veltrane/data';
import { createContext, useContext } from 'react';
import { useSettings } from '../../edit-context';
import { type PresetColor, type PresetGradient, SETTINGS_DEFAULTS } from '../../store/settings';
import { useColorsPerOrigin, useGradientsPerOrigin } from '../config/origins';
import { pathsOf, treesOf } from '../config/settings-tree';
import { BLOCK_STYLE_ATTRIBUTES, type MergedStyle } from './merged-styles';

/** Gives a view the merged style of the block that contains it. */
export const GlobalStylesContext = Object.assign(createContext<MergedStyle>({ style: {} }), {
	BLOCK_STYLE_ATTRIBUTES,
});

export const useGlobalStyles = (): MergedStyle => useContext(GlobalStylesContext);

const COLOR_PATHS = pathsOf({
	color: `custom palette.custom palette.theme palette.default defaultPalette
		customGradient gradients.custom gradients.theme gradients.default defaultGradients`,
});

const colorsOf = treesOf(COLOR_PATHS);

/**
 * The colours and gradients that the user can choose from, grouped by origin, and whether custom ones are
 * disabled.
 */
export function useMultipleOriginColorsAndGradients() {
	const settings = colorsOf(useSettings(...COLOR_PATHS));
	const colors = useColorsPerOrigin(settings);
	const gradients = useGradientsPerOrigin(settings);
	return {
		disableCustomColors: !settings.color?.custom,
		disableCustomGradients: !settings.color?.customGradient,
		colors,
		gradients,
		hasColorsOrGradients: colors.length > 0 || gradients.length > 0,
	};
}

const PRESET_PATHS = {
	colors: pathsOf({ color: 'palette.theme palette.default palette.custom defaultPalette palette' }),
	gradients: pathsOf({
		color: 'gradients.theme gradients.default gradients.custom defaultGradients gradients',
	}),
};

type Presets = readonly (PresetColor | PresetGradient)[];

/**
 * Cached because every block asks for its presets when it renders, and blocks of one type get the same
 * `values`.
 */
const presetsOf = withWeakMapCache((values: readonly unknown[]): Presets | undefined => {
	const [theme, defaults, custom, hasDefaults, ownList] = values as readonly (
		| Presets
		| undefined
	)[];
	const offered = [theme, hasDefaults && defaults, custom].flatMap((list) => list || []);
	return offered.length > 0 ? offered : ownList;
});

/**
 * The colours or gradients of the theme, the editor and the user; without any, the palette from the editor's
 * settings.
 */
export function useMobileGlobalStylesColors(type?: 'colors'): readonly PresetColor[];
export function useMobileGlobalStylesColors(type: 'gradients'): readonly PresetGradient[];
export function useMobileGlobalStylesColors(type: 'colors' | 'gradients' = 'colors'): Presets {
	return presetsOf(useSettings(...PRESET_PATHS[type])) ?? SETTINGS_DEFAULTS[type] ?? [];
}

/**
 * Returns the style for light or for dark surroundings. The theme's background colour decides; without one,
 * the phone's colour scheme does.
 *
 * @public
 */
export function useEditorColorScheme<Style extends object>(light: Style, dark: Style): Style {
	const scheme = usePreferredColorScheme();
	const background = useGlobalStyles().baseColors?.color?.background;
	const isDark = parseColor(background)?.isDark() ?? scheme === 'dark';
	return stylePickers[isDark ? 'dark' : 'light'](light, dark) as Style;
}

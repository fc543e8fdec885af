import { stylePickers, usePreferredColorScheme } from '@veltrane/compose';
import { _x } from '@veltrane/i18n';
import { colord } from 'colord';
import { createContext, useContext, useMemo } from 'react';
import { useSettings } from '../../edit-context';
import { type PresetColor, type PresetGradient, SETTINGS_DEFAULTS } from '../../store/settings';
import { BLOCK_STYLE_ATTRIBUTES, type MergedStyle } from './merged-styles';

/** The look of the block around. */
export const GlobalStylesContext = Object.assign(createContext<MergedStyle>({ style: {} }), {
	BLOCK_STYLE_ATTRIBUTES,
});

export const useGlobalStyles = (): MergedStyle => useContext(GlobalStylesContext);

type Group<Key extends string, Preset> = { name: string } & Record<Key, readonly Preset[]>;

interface Palettes<Preset> {
	theme?: readonly Preset[];
	defaults?: readonly Preset[];
	custom?: readonly Preset[];
	hasDefaults?: boolean;
}

/** The presets under the names of those who made them, without empty groups. */
function groupByOrigin<Key extends string, Preset>(
	key: Key,
	{ theme, defaults, custom, hasDefaults }: Palettes<Preset>,
): Group<Key, Preset>[] {
	const groups: [string, readonly Preset[] | undefined | false][] = [
		[_x('Theme', 'Indicates this palette comes from the theme.'), theme],
		[_x('Default', 'Indicates this palette comes from Veltrane.'), hasDefaults && defaults],
		[_x('Custom', 'Indicates this palette is created by the user.'), custom],
	];
	return groups.flatMap(([name, presets]) =>
		presets && presets.length > 0 ? [{ name, [key]: presets } as Group<Key, Preset>] : [],
	);
}

/** The colours and gradients that may be chosen, by origin, and whether free choice is off. */
export function useMultipleOriginColorsAndGradients() {
	const [
		customColors,
		customPalette,
		themePalette,
		defaultPalette,
		hasDefaultPalette,
		customGradients,
		customGradientPalette,
		themeGradients,
		defaultGradients,
		hasDefaultGradients,
	] = useSettings(
		'color.custom',
		'color.palette.custom',
		'color.palette.theme',
		'color.palette.default',
		'color.defaultPalette',
		'color.customGradient',
		'color.gradients.custom',
		'color.gradients.theme',
		'color.gradients.default',
		'color.defaultGradients',
	) as [
		...[boolean?, PresetColor[]?, PresetColor[]?, PresetColor[]?, boolean?],
		...[boolean?, PresetGradient[]?, PresetGradient[]?, PresetGradient[]?, boolean?],
	];
	const colors = useMemo(
		() =>
			groupByOrigin('colors', {
				theme: themePalette,
				defaults: defaultPalette,
				custom: customPalette,
				hasDefaults: hasDefaultPalette,
			}),
		[themePalette, defaultPalette, customPalette, hasDefaultPalette],
	);
	const gradients = useMemo(
		() =>
			groupByOrigin('gradients', {
				theme: themeGradients,
				defaults: defaultGradients,
				custom: customGradientPalette,
				hasDefaults: hasDefaultGradients,
			}),
		[themeGradients, defaultGradients, customGradientPalette, hasDefaultGradients],
	);
	return {
		disableCustomColors: !customColors,
		disableCustomGradients: !customGradients,
		colors,
		gradients,
		hasColorsOrGradients: colors.length > 0 || gradients.length > 0,
	};
}

/** All colours, or gradients, that the theme and its user offer; else the palette of the settings. */
export function useMobileGlobalStylesColors(type?: 'colors'): readonly PresetColor[];
export function useMobileGlobalStylesColors(type: 'gradients'): readonly PresetGradient[];
export function useMobileGlobalStylesColors(
	type: 'colors' | 'gradients' = 'colors',
): readonly (PresetColor | PresetGradient)[] {
	const groups = useMultipleOriginColorsAndGradients();
	const [palette] = useSettings(type === 'colors' ? 'color.palette' : 'color.gradients');
	const offered = useMemo(
		() =>
			type === 'colors'
				? groups.colors.flatMap(({ colors }) => colors)
				: groups.gradients.flatMap(({ gradients }) => gradients),
		[type, groups.colors, groups.gradients],
	);
	if (offered.length > 0) {
		return offered;
	}
	return (palette as PresetColor[] | undefined) ?? SETTINGS_DEFAULTS[type] ?? [];
}

/** The style for light or dark surroundings, which the theme's background decides before the phone does. */
export function useEditorColorScheme<Style extends object>(light: Style, dark: Style): Style {
	const scheme = usePreferredColorScheme();
	const background = useGlobalStyles().baseColors?.color?.background;
	const isDark =
		background && background !== 'undefined' ? colord(background).isDark() : scheme === 'dark';
	return stylePickers[isDark ? 'dark' : 'light'](light, dark) as Style;
}

import { _x } from '@veltrane/i18n';
import { useMemo } from 'react';
import type { PresetColor, PresetGradient } from '../../store/settings';
import type { ByOrigin, SettingsTree } from './types';

type OriginGroup<Key extends string, Preset> = { name: string } & Record<Key, readonly Preset[]>;

/** The presets in groups that are named after their origin, without empty groups. */
function useGroups<Key extends string, Preset>(
	key: Key,
	lists: ByOrigin<Preset> | undefined,
	hasDefaults: unknown,
): OriginGroup<Key, Preset>[] {
	const { theme, custom } = lists ?? {};
	const defaults = hasDefaults ? lists?.default : undefined;
	return useMemo(() => {
		const groups = [
			[_x('Theme', 'Indicates this palette comes from the theme.'), theme],
			[_x('Default', 'Indicates this palette comes from Veltrane.'), defaults],
			[_x('Custom', 'Indicates this palette is created by the user.'), custom],
		] as const;
		return groups.flatMap(([name, presets]) =>
			presets?.length ? [{ name, [key]: presets } as OriginGroup<Key, Preset>] : [],
		);
	}, [key, theme, defaults, custom]);
}

/** The colours that the user can choose from, grouped by origin. */
export const useColorsPerOrigin = (settings: SettingsTree | undefined) =>
	useGroups<'colors', PresetColor>(
		'colors',
		settings?.color?.palette,
		settings?.color?.defaultPalette,
	);

/** The gradients that the user can choose from, grouped by origin. */
export const useGradientsPerOrigin = (settings: SettingsTree | undefined) =>
	useGroups(
		'gradients',
		settings?.color?.gradients as ByOrigin<PresetGradient> | undefined,
		settings?.color?.defaultGradients,
	);

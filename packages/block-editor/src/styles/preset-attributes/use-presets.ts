import { useMemo } from 'react';
import { useSettings } from '../../edit-context';
import type { PresetColor, PresetGradient } from '../../store/settings';

/** The lists as one, which stays the same object as long as they do. */
function useJoined<Preset>(lists: readonly (readonly Preset[] | undefined)[]): readonly Preset[] {
	return useMemo(
		() => lists.flatMap((list) => list ?? []),
		// oxlint-disable-next-line react/exhaustive-deps -- always as many lists
		lists,
	);
}

/** The colours that have names where the view stands: the user's, the theme's, and the editor's own. */
export const usePalette = (): readonly PresetColor[] =>
	useJoined(
		useSettings('color.palette.custom', 'color.palette.theme', 'color.palette.default') as (
			| PresetColor[]
			| undefined
		)[],
	);

/** The same for gradients. */
export const useGradients = (): readonly PresetGradient[] =>
	useJoined(
		useSettings('color.gradients.custom', 'color.gradients.theme', 'color.gradients.default') as (
			| PresetGradient[]
			| undefined
		)[],
	);

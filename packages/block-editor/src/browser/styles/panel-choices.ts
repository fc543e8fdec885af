// Checks whether the settings allow any of a panel's controls, for panels that only exist in a browser.
import { hasBlockSupport } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { useMemo } from 'react';
import { useSettings } from '../../edit-context';
import { getValueFromObjectPath } from '../../store/object-path';
import type { PresetShadow, SettingsTree } from '../../styles/config/types';

type Settings = SettingsTree | undefined;

/** The position at which the menu of every panel opens. */
export const TOOLSPANEL_DROPDOWNMENU_PROPS = {
	popoverProps: { placement: 'left-start', offset: 259 },
} as const;

export const useHasBackgroundPanel = (settings: Settings): boolean =>
	Boolean(settings?.background?.backgroundImage);

/** Returns the shadows that the user may choose. The first one removes the block's shadow. */
export function useShadowPresets(settings: Settings): readonly PresetShadow[] {
	const shadow = settings?.shadow;
	return useMemo(() => {
		const { presets, defaultPresets } = shadow || {};
		const lists = [defaultPresets ? presets?.default : [], presets?.theme, presets?.custom];
		const all = lists.flatMap((list) => list ?? []);
		return all.length > 0 ? [{ name: __('Unset'), slug: 'unset', shadow: 'none' }, ...all] : [];
	}, [shadow]);
}

export const useHasBorderPanelControls = (settings: Settings) => ({
	hasBorderColor: Boolean(settings?.border?.color),
	hasBorderRadius: Boolean(settings?.border?.radius),
	hasBorderStyle: Boolean(settings?.border?.style),
	hasBorderWidth: Boolean(settings?.border?.width),
	hasShadow: useShadowPresets(settings).length > 0,
});

export const useHasBorderPanel = (settings: Settings): boolean =>
	Object.values(useHasBorderPanelControls(settings)).includes(true);

/** Whether a block may set its own size and position in the row or grid that contains it. */
export function hasChildLayout(settings: Settings): boolean {
	const parent = settings?.parentLayout;
	const types = [parent?.type, getValueFromObjectPath(parent, 'default.type')];
	const isSized = types.includes('flex') || types.includes('grid');
	return Boolean(settings?.layout && isSized && parent?.allowSizingOnChildren);
}

export function useHasDimensionsPanel(settings: Settings): boolean {
	const { layout, spacing, dimensions } = settings ?? {};
	return [
		layout?.contentSize,
		layout?.wideSize,
		spacing?.padding,
		spacing?.margin,
		spacing?.blockGap,
		dimensions?.minHeight,
		dimensions?.aspectRatio,
		hasChildLayout(settings),
	].some(Boolean);
}

export function useHasFiltersPanel(settings: Settings): boolean {
	const { customDuotone, defaultDuotone, duotone } = settings?.color ?? {};
	return Boolean(customDuotone || defaultDuotone || (Array.isArray(duotone) && duotone.length > 0));
}

export const useHasImageSettingsPanel = (
	blockName: string | undefined,
	value: Settings,
	inheritedValue: Settings,
): boolean =>
	Boolean(
		(blockName === 'core/image' &&
			getValueFromObjectPath(inheritedValue, 'lightbox.allowEditing')) ||
		value?.lightbox,
	);

/** @public */
export function useIsLineHeightDisabled({ name = '' } = {}): boolean {
	const [isOn] = useSettings('typography.lineHeight');
	return !isOn || !hasBlockSupport(name, 'typography.lineHeight');
}

/** @public */
export function useIsFontSizeDisabled({ name = '' } = {}): boolean {
	const [sizes] = useSettings('typography.fontSizes') as [unknown[]?];
	return !sizes?.length || !hasBlockSupport(name, 'typography.fontSize');
}

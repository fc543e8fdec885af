import { type PrivateSelect, store as blocksStore } from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import { useSettings } from '../../edit-context';
import { unlock } from '../../lock-unlock';
import type { Layout } from '../layout';
import { maskSettings, pathsOf, treesOf } from './settings-tree';
import type { SettingsTree } from './types';

/** Keeps the masked settings by the list of supported styles, as all blocks of a type have the same list. */
const masksOf = withWeakMapCache(
	(_settings: SettingsTree) => new WeakMap<readonly string[], SettingsTree>(),
);

/** Returns the settings with everything switched off that the block or the element doesn't support. */
export function useSettingsForBlockElement(
	settings: SettingsTree,
	blockName?: string,
	element?: string,
): SettingsTree {
	const { styles, supports } = useSelect(
		(select) => ({
			styles: unlock<PrivateSelect>(select(blocksStore)).getSupportedStyles(blockName, element),
			supports: select(blocksStore).getBlockType(blockName ?? '')?.supports,
		}),
		[blockName, element],
	);
	const masks = masksOf(settings);
	const masked = masks.get(styles) ?? maskSettings(settings, styles, supports);
	masks.set(styles, masked);
	return masked;
}

const byOrigin = (name: string) => `${name}.custom ${name}.theme ${name}.default`;

const PATHS = [
	'layout',
	'shadow',
	...pathsOf({
		background: 'backgroundImage backgroundSize',
		typography: `${byOrigin('fontFamilies')} ${byOrigin('fontSizes')} defaultFontSizes
			customFontSize fontStyle fontWeight lineHeight textAlign textColumns textDecoration
			writingMode textTransform letterSpacing`,
		spacing: `${byOrigin('spacingSizes')} padding margin blockGap defaultSpacingSizes
			customSpacingSize units`,
		dimensions: 'aspectRatio minHeight',
		border: 'color radius style width',
		color: `${byOrigin('palette')} ${byOrigin('duotone')} ${byOrigin('gradients')} custom
			customDuotone customGradient defaultPalette defaultDuotone defaultGradients background link
			text heading button`,
	}),
];

const treeOf = treesOf(PATHS);

/** The settings for the style panels of the current block. Returns the same object until a setting changes. */
export function useBlockSettings(name: string | undefined, parentLayout?: Layout): SettingsTree {
	const values = useSettings(...PATHS);
	const settings = useSettingsForBlockElement(treeOf(values), name);
	return useMemo(() => ({ ...settings, parentLayout }), [parentLayout, settings]);
}

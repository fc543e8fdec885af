// The context with the site's global styles, and the hooks that read and change them.
import { getBlockTypes, store as blocksStore } from '@veltrane/blocks';
import { fastDeepEqual } from '@veltrane/compose/plain';
import { useSelect } from '@veltrane/data/react';
import { createContext, useCallback, useContext, useMemo } from 'react';
import { store } from '../../store';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { getPresetVariableFromValue, getValueFromVariable } from '../../styles/config/references';
import { pathsOf, toSettingsTree } from '../../styles/config/settings-tree';
import type { GlobalStylesConfig, SettingsTree } from '../../styles/config/types';
import { getBlockSelectors } from '../../styles/sheet/block-selectors';
import { type EditorStyle, getGlobalStylesOutput } from '../../styles/sheet/output';

export interface GlobalStyles {
	isReady?: boolean;
	/** The theme's own styles and settings, without the user's changes. */
	base?: GlobalStylesConfig;
	user?: GlobalStylesConfig;
	merged?: GlobalStylesConfig;
	setUserConfig(change: (user: GlobalStylesConfig) => GlobalStylesConfig, options?: object): void;
}

type Source = 'all' | 'user' | 'base';
type Accessor = [value: unknown, setValue: (value: unknown) => void];

const NO_CONFIG: GlobalStylesConfig = {};

export const DEFAULT_GLOBAL_STYLES_CONTEXT: GlobalStyles = {
	user: NO_CONFIG,
	base: NO_CONFIG,
	merged: NO_CONFIG,
	setUserConfig() {},
};

export const GlobalStylesContext = createContext(DEFAULT_GLOBAL_STYLES_CONTEXT);

const SETTINGS_PATHS = [
	'appearanceTools',
	'useRootPaddingAwareAlignments',
	'custom',
	...pathsOf({
		background: 'backgroundImage backgroundRepeat backgroundSize backgroundPosition',
		border: 'color radius style width',
		shadow: 'presets defaultPresets',
		color: `background button caption custom customDuotone customGradient defaultDuotone
			defaultGradients defaultPalette duotone gradients heading link palette text`,
		dimensions: 'aspectRatio minHeight',
		layout: 'contentSize definitions wideSize',
		lightbox: 'enabled allowEditing',
		position: 'fixed sticky',
		spacing: `customSpacingSize defaultSpacingSizes spacingSizes spacingScale blockGap margin
			padding units`,
		typography: `fluid customFontSize defaultFontSizes dropCap fontFamilies fontSizes fontStyle
			fontWeight letterSpacing lineHeight textColumns textDecoration textTransform writingMode`,
	}),
];

function configOf({ merged, user, base }: GlobalStyles, source: Source): GlobalStylesConfig {
	const config = { all: merged, user, base }[source];
	if (!config) throw new Error('Unsupported source');
	return config;
}

const keysOf = (tree: 'settings' | 'styles', path?: string, blockName?: string): string[] => [
	tree,
	...(blockName ? ['blocks', blockName] : []),
	...(path ? path.split('.') : []),
];

/**
 * Returns a setting, and a function that changes it in the user's configuration. The setting of the given
 * block takes precedence over the one for all blocks. Without a path, the value is a tree of all settings.
 */
export function useGlobalSetting(
	path?: string,
	blockName?: string,
	source: Source = 'all',
): Accessor {
	const context = useContext(GlobalStylesContext);
	const config = configOf(context, source);
	const value = useMemo(() => {
		const read = (at: string) =>
			getValueFromObjectPath(config, keysOf('settings', at, blockName)) ??
			getValueFromObjectPath(config, keysOf('settings', at));
		return path ? read(path) : toSettingsTree(SETTINGS_PATHS, SETTINGS_PATHS.map(read));
	}, [config, path, blockName]);
	const keys = keysOf('settings', path, blockName);
	return [value, (next) => context.setUserConfig((user) => setImmutably(user, keys, next))];
}

/**
 * Returns a style with its references to presets resolved, and a function that changes it in the user's
 * configuration. If a preset has the new value, a reference to the preset is stored.
 */
export function useGlobalStyle(
	path?: string,
	blockName?: string,
	source: Source = 'all',
	{ shouldDecodeEncode = true } = {},
): Accessor {
	const context = useContext(GlobalStylesContext);
	const keys = keysOf('styles', path, blockName);
	const stored = getValueFromObjectPath(configOf(context, source), keys);
	const presets = configOf(context, source === 'base' ? source : 'all');
	const setStyle = (value: unknown) => {
		const next = shouldDecodeEncode
			? getPresetVariableFromValue(context.merged?.settings, blockName, path, value)
			: value;
		context.setUserConfig((user) => setImmutably(user, keys, next));
	};
	return [shouldDecodeEncode ? getValueFromVariable(presets, blockName, stored) : stored, setStyle];
}

const UNCHANGED: GlobalStylesConfig = { settings: {}, styles: {} };

/**
 * Returns whether the user has changed the theme's styles or settings, and a function that removes all of
 * these changes.
 */
export function useGlobalStylesReset(): [canReset: boolean, reset: () => void] {
	// oxlint-disable-next-line typescript/unbound-method -- providers give a plain function
	const { user, setUserConfig } = useContext(GlobalStylesContext);
	const { settings = {}, styles = {} } = user ?? {};
	return [
		!fastDeepEqual({ settings, styles }, UNCHANGED),
		useCallback(() => setUserConfig(() => UNCHANGED), [setUserConfig]),
	];
}

export const useGlobalStyleLinks = () => useContext(GlobalStylesContext).merged?._links;

type Output = [] | [styles: EditorStyle[], settings: SettingsTree];

/**
 * Returns the style sheets and SVG drawings of a configuration, followed by its settings. The result is empty
 * if the configuration has no styles or no settings yet.
 */
export function useGlobalStylesOutputWithConfig(
	config = NO_CONFIG,
	disableRootPadding?: boolean,
): Output {
	const disableLayoutStyles = useSelect(
		(select) => Boolean(select(store).getSettings().disableLayoutStyles),
		[],
	);
	const getBlockStyles = useSelect((select) => select(blocksStore).getBlockStyles, []);
	return useMemo(() => {
		if (!config.styles || !config.settings) return [];
		const table = getBlockSelectors(getBlockTypes(), getBlockStyles);
		const options = { disableLayoutStyles, disableRootPadding };
		return [getGlobalStylesOutput(config, table, options), config.settings];
	}, [config, disableLayoutStyles, disableRootPadding, getBlockStyles]);
}

/** Returns the same as `useGlobalStylesOutputWithConfig`, for the site's present configuration. */
export const useGlobalStylesOutput = (disableRootPadding = false): Output =>
	useGlobalStylesOutputWithConfig(useContext(GlobalStylesContext).merged, disableRootPadding);

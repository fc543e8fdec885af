import { privateApis as blockEditorApis } from '@veltrane/block-editor';
import type { GlobalStylesConfig } from '@veltrane/block-editor/browser';
import { store as blocksStore } from '@veltrane/blocks';
import { type EditOptions, type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { EMPTY_OBJECT, type Registry, type Select } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { useEffect, useMemo } from 'react';
import { unlock } from '../../lock-unlock';
import { getSharedVariations, mergeBaseAndUserConfigs, withSharedVariations } from './configs';

type UserConfig = Required<GlobalStylesConfig>;

export interface GlobalStyles {
	/** Whether the styles of both the theme and the user are loaded. */
	isReady: boolean;
	user: GlobalStylesConfig;
	base?: GlobalStylesConfig;
	merged: GlobalStylesConfig;
	/** Changes the user's styles. `change` is called with the latest ones. */
	setUserConfig: (
		change: (config: UserConfig) => GlobalStylesConfig,
		options?: EditOptions,
	) => void;
}

const findRecord = (select: Select) =>
	['root', 'globalStyles', select(coreStore).__experimentalGetCurrentGlobalStylesId()] as const;

function readUserConfig(select: Select): UserConfig {
	const [kind, name, id] = findRecord(select);
	const record = (id && select(coreStore).getEditedEntityRecord(kind, name, id)) || undefined;
	return {
		settings: record?.settings ?? EMPTY_OBJECT,
		styles: record?.styles ?? EMPTY_OBJECT,
		_links: record?._links ?? EMPTY_OBJECT,
	};
}

function isUserConfigReady(select: Select): boolean {
	const { hasFinishedResolution } = select(coreStore);
	const record = findRecord(select);
	return (
		hasFinishedResolution('__experimentalGetCurrentGlobalStylesId') &&
		(!record[2] || hasFinishedResolution('getEditedEntityRecord', record))
	);
}

const createSetter =
	(registry: Registry): GlobalStyles['setUserConfig'] =>
	(change, options = {}) => {
		const { cleanEmptyObject } = unlock<{
			cleanEmptyObject(part?: EntityRecord): EntityRecord | undefined;
		}>(blockEditorApis);
		const clean = (part?: EntityRecord): EntityRecord => cleanEmptyObject(part) ?? {};
		const { styles, settings, _links } = change(readUserConfig(registry.select));
		const edits = { styles: clean(styles), settings: clean(settings), _links: clean(_links) };
		registry.dispatch(coreStore).editEntityRecord(...findRecord(registry.select), edits, options);
	};

/** Adds the style variations that the user defined to the styles of their block types. */
function registerVariations(registry: Registry, config: GlobalStylesConfig): void {
	const { getBlockStyles } = registry.select(blocksStore);
	for (const { blockType, name } of getSharedVariations(config)) {
		if (!getBlockStyles(blockType)?.some((style) => style.name === name)) {
			registry.dispatch(blocksStore).addBlockStyles(blockType, { name, label: name });
		}
	}
}

/**
 * Returns the global styles of the theme, those of the user, and both merged. Returns the same object until
 * one of them changes.
 */
export function useGlobalStylesContext(): GlobalStyles {
	const registry = useRegistry();
	const stored = useSelect(readUserConfig, []);
	const { base, isUserReady } = useSelect(
		(select) => ({
			base: select(coreStore).__experimentalGetCurrentThemeBaseGlobalStyles() ?? undefined,
			isUserReady: isUserConfigReady(select),
		}),
		[],
	);
	useEffect(() => registerVariations(registry, stored), [registry, stored]);
	const user = useMemo(() => withSharedVariations(stored), [stored]);
	const merged = useMemo(
		() => (base ? mergeBaseAndUserConfigs(base, user) : EMPTY_OBJECT),
		[base, user],
	);
	const setUserConfig = useMemo(() => createSetter(registry), [registry]);
	const isReady = isUserReady && Boolean(base);
	return useMemo(
		() => ({ isReady, user, base, merged, setUserConfig }),
		[isReady, user, base, merged, setUserConfig],
	);
}

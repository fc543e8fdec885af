/*
 * Makes the actions that the store's reducer understands, and the thunks that turn stored settings
 * into finished block types. The plain creators change nothing by themselves and check nothing;
 * where a single value or a list may be given, they hand the reducer a list. Running the filters
 * again starts from the settings as they were given, passes them through the checks, and adds the
 * results in one action.
 */
import { deprecated } from '@veltrane/deprecated';

import type {
	BlockCategory,
	BlockSettings,
	BlockStyle,
	BlockType,
	BlockVariation,
	IconSource,
} from '../types';
import { processBlockType as process } from './process-block-type';
import type { BlocksAction } from './reducer';
import type { BlocksThunk } from './thunk';

/**
 * An array is passed on without a copy. A string counts as one value: 'a/b' becomes ['a/b'].
 */
const asList = <T>(value: T | readonly T[]): readonly T[] =>
	Array.isArray(value) ? value : [value as T];

/**
 * Creates the finished block type from its settings, or returns undefined if a check fails. Doesn't change
 * the state.
 */
export const processBlockType =
	(name: string, settings?: BlockSettings): BlocksThunk<BlockType | undefined> =>
	({ select }) =>
		process(name, select.getBootstrappedBlockType(name), settings, select.getCategories());

/**
 * Runs the registration filters again for all registered block types, so that filters that were added late
 * apply too.
 */
export const reapplyBlockTypeFilters =
	(): BlocksThunk<void> =>
	({ dispatch, select }) => {
		// Starting from the unfiltered settings keeps a filter from being applied to its own
		// earlier result. A type that fails a check drops out here, and its previous entry stays
		// in the state.
		const blockTypes = Object.entries(select.getUnprocessedBlockTypes())
			.map(([name, settings]) => dispatch(processBlockType(name, settings)))
			.filter((type) => type !== undefined);
		// With nothing to add, no action is sent and the state stays as it is.
		if (blockTypes.length > 0) dispatch(addBlockTypes(blockTypes));
	};

export const __experimentalReapplyBlockFilters =
	(): BlocksThunk<void> =>
	({ dispatch }) => {
		deprecated('vt.data.dispatch( "core/blocks" ).__experimentalReapplyBlockFilters', {
			since: '6.4',
			alternative: 'reapplyBlockTypeFilters',
		});
		dispatch(reapplyBlockTypeFilters());
	};

/**
 * The types must be finished ones, as the reducer stores them without checks. A type with the same
 * name is replaced.
 */
export const addBlockTypes = (blockTypes: BlockType | readonly BlockType[]): BlocksAction => ({
	type: 'ADD_BLOCK_TYPES',
	blockTypes: asList(blockTypes),
});

/**
 * Special names that point to a removed type, such as the default block name, are reset to null
 * too. The lists of styles and variations stay.
 */
export const removeBlockTypes = (names: string | readonly string[]): BlocksAction => ({
	type: 'REMOVE_BLOCK_TYPES',
	names: asList(names),
});

/**
 * A style whose name the block already has is ignored, so replacing one means removing it first.
 */
export const addBlockStyles = (
	blockNames: string | readonly string[],
	styles: BlockStyle | readonly BlockStyle[],
): BlocksAction => ({
	type: 'ADD_BLOCK_STYLES',
	blockNames: asList(blockNames),
	styles: asList(styles),
});

export const removeBlockStyles = (
	blockName: string,
	styleNames: string | readonly string[],
): BlocksAction => ({ type: 'REMOVE_BLOCK_STYLES', blockName, styleNames: asList(styleNames) });

export const addBlockVariations = (
	blockName: string,
	variations: BlockVariation | readonly BlockVariation[],
): BlocksAction => ({ type: 'ADD_BLOCK_VARIATIONS', blockName, variations: asList(variations) });

export const removeBlockVariations = (
	blockName: string,
	variationNames: string | readonly string[],
): BlocksAction => ({
	type: 'REMOVE_BLOCK_VARIATIONS',
	blockName,
	variationNames: asList(variationNames),
});

/**
 * A missing or empty name resets the setting to null. Nothing checks that the block type exists.
 */
export const setDefaultBlockName = (name?: string | null): BlocksAction => ({
	type: 'SET_DEFAULT_BLOCK_NAME',
	name,
});

export const setFreeformFallbackBlockName = (name?: string | null): BlocksAction => ({
	type: 'SET_FREEFORM_FALLBACK_BLOCK_NAME',
	name,
});

export const setUnregisteredFallbackBlockName = (name?: string | null): BlocksAction => ({
	type: 'SET_UNREGISTERED_FALLBACK_BLOCK_NAME',
	name,
});

export const setGroupingBlockName = (name?: string | null): BlocksAction => ({
	type: 'SET_GROUPING_BLOCK_NAME',
	name,
});

/**
 * Without an argument the list becomes empty; the default categories don't come back.
 */
export const setCategories = (categories?: BlockCategory[]): BlocksAction => ({
	type: 'SET_CATEGORIES',
	categories,
});

export const updateCategory = (slug: string, category?: Partial<BlockCategory>): BlocksAction => ({
	type: 'UPDATE_CATEGORY',
	slug,
	category,
});

export const addBlockCollection = (
	namespace: string,
	title: string,
	icon?: IconSource | null,
): BlocksAction => ({ type: 'ADD_BLOCK_COLLECTION', namespace, title, icon });

export const removeBlockCollection = (namespace: string): BlocksAction => ({
	type: 'REMOVE_BLOCK_COLLECTION',
	namespace,
});

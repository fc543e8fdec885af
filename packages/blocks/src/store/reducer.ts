import { combineReducers } from '@veltrane/data';

import type {
	BlockBindingsSource,
	BlockCategory,
	BlockCollection,
	BlockSettings,
	BlockStyle,
	BlockType,
	BlockVariation,
} from '../types';
import { DEFAULT_CATEGORIES } from './categories';
import { omit } from './omit';

export type BlocksAction =
	| { type: 'ADD_BOOTSTRAPPED_BLOCK_TYPE'; name: string; blockType: BlockSettings }
	| { type: 'ADD_UNPROCESSED_BLOCK_TYPE'; name: string; blockType: BlockSettings | undefined }
	| { type: 'ADD_BLOCK_TYPES'; blockTypes: readonly BlockType[] }
	| { type: 'REMOVE_BLOCK_TYPES'; names: readonly string[] }
	| { type: 'ADD_BLOCK_STYLES'; blockNames: readonly string[]; styles: readonly BlockStyle[] }
	| { type: 'REMOVE_BLOCK_STYLES'; blockName: string; styleNames: readonly string[] }
	| { type: 'ADD_BLOCK_VARIATIONS'; blockName: string; variations: readonly BlockVariation[] }
	| { type: 'REMOVE_BLOCK_VARIATIONS'; blockName: string; variationNames: readonly string[] }
	| { type: SpecialNameAction; name: string | null | undefined }
	| { type: 'SET_CATEGORIES'; categories: BlockCategory[] | undefined }
	| { type: 'UPDATE_CATEGORY'; slug: string; category: Partial<BlockCategory> | undefined }
	| ({ type: 'ADD_BLOCK_COLLECTION'; namespace: string } & BlockCollection)
	| { type: 'REMOVE_BLOCK_COLLECTION'; namespace: string }
	| ({ type: 'REGISTER_BLOCK_BINDINGS_SOURCE'; sourceName: string; sourceLabel?: string } & Omit<
			BlockBindingsSource,
			'label' | 'lockAttributesEditing'
	  > &
			Partial<Pick<BlockBindingsSource, 'lockAttributesEditing'>>);

type SpecialNameAction =
	| 'SET_DEFAULT_BLOCK_NAME'
	| 'SET_FREEFORM_FALLBACK_BLOCK_NAME'
	| 'SET_UNREGISTERED_FALLBACK_BLOCK_NAME'
	| 'SET_GROUPING_BLOCK_NAME';

type ByName<T> = Readonly<Record<string, T>>;

export interface BlocksState {
	bootstrappedBlockTypes: ByName<BlockSettings>;
	unprocessedBlockTypes: ByName<BlockSettings | undefined>;
	blockTypes: ByName<BlockType>;
	blockStyles: ByName<readonly BlockStyle[]>;
	blockVariations: ByName<readonly BlockVariation[]>;
	defaultBlockName: string | null;
	freeformFallbackBlockName: string | null;
	unregisteredFallbackBlockName: string | null;
	groupingBlockName: string | null;
	categories: readonly BlockCategory[];
	collections: ByName<BlockCollection>;
	blockBindingsSources: ByName<BlockBindingsSource>;
}

function bootstrappedBlockTypes(
	state: BlocksState['bootstrappedBlockTypes'] = {},
	action: BlocksAction,
): BlocksState['bootstrappedBlockTypes'] {
	switch (action.type) {
		case 'ADD_BOOTSTRAPPED_BLOCK_TYPE': {
			const { name, blockType } = action;
			const known = state[name];
			if (!known) return { ...state, [name]: withCamelCaseKeys(blockType, name) };
			// The first record stays; two fields that older definitions lack may be filled in.
			const filled = { ...known };
			if (known.blockHooks === undefined && blockType.blockHooks) {
				filled.blockHooks = blockType.blockHooks;
			}
			if (known.allowedBlocks === undefined && blockType.allowedBlocks) {
				filled.allowedBlocks = blockType.allowedBlocks;
			}
			const changed = Object.keys(filled).length > Object.keys(known).length;
			return changed ? { ...state, [name]: filled } : state;
		}
		case 'REMOVE_BLOCK_TYPES':
			return withoutNames(state, action.names);
	}
	return state;
}

function withCamelCaseKeys(blockType: BlockSettings, name: string): BlockSettings {
	const record: BlockSettings = {};
	for (const [key, value] of Object.entries(blockType)) {
		if (value === null || value === undefined) continue;
		record[key.replace(/[_-]+([a-z0-9])/g, (_, letter: string) => letter.toUpperCase())] = value;
	}
	record.name = name;
	return record;
}

function unprocessedBlockTypes(
	state: BlocksState['unprocessedBlockTypes'] = {},
	action: BlocksAction,
): BlocksState['unprocessedBlockTypes'] {
	switch (action.type) {
		case 'ADD_UNPROCESSED_BLOCK_TYPE':
			return { ...state, [action.name]: action.blockType };
		case 'REMOVE_BLOCK_TYPES':
			return withoutNames(state, action.names);
	}
	return state;
}

function blockTypes(
	state: BlocksState['blockTypes'] = {},
	action: BlocksAction,
): BlocksState['blockTypes'] {
	switch (action.type) {
		case 'ADD_BLOCK_TYPES':
			return {
				...state,
				...Object.fromEntries(action.blockTypes.map((type) => [type.name, type])),
			};
		case 'REMOVE_BLOCK_TYPES':
			return withoutNames(state, action.names);
	}
	return state;
}

function withoutNames<T>(state: ByName<T>, names: readonly string[]): ByName<T> {
	return names.some((name) => Object.hasOwn(state, name))
		? (omit(state, names) as ByName<T>)
		: state;
}

interface Named {
	name: string;
	source?: string;
}

/** What a type declares itself comes first; what others added to it survives when the type is processed again. */
function withDeclared<T extends Named>(
	state: ByName<readonly T[]>,
	types: readonly BlockType[],
	declared: (type: BlockType) => readonly T[],
): ByName<readonly T[]> {
	const next: Record<string, readonly T[]> = { ...state };
	for (const type of types) {
		next[type.name] = firstOfEachName([
			...declared(type).map((entry) => ({ ...entry, source: 'block' })),
			...(state[type.name] ?? []).filter(({ source }) => source !== 'block'),
		]);
	}
	return next;
}

function firstOfEachName<T extends Named>(entries: readonly T[]): T[] {
	const seen = new Set<string>();
	return entries.filter(({ name }) => !seen.has(name) && seen.add(name));
}

function blockStyles(
	state: BlocksState['blockStyles'] = {},
	action: BlocksAction,
): BlocksState['blockStyles'] {
	switch (action.type) {
		case 'ADD_BLOCK_TYPES':
			return withDeclared(state, action.blockTypes, (type) => type.styles ?? []);
		case 'ADD_BLOCK_STYLES': {
			const next: Record<string, readonly BlockStyle[]> = { ...state };
			for (const name of action.blockNames) {
				next[name] = firstOfEachName([...(state[name] ?? []), ...action.styles]);
			}
			return next;
		}
		case 'REMOVE_BLOCK_STYLES': {
			const { blockName, styleNames } = action;
			const kept = (state[blockName] ?? []).filter(({ name }) => !styleNames.includes(name));
			return { ...state, [blockName]: kept };
		}
	}
	return state;
}

function blockVariations(
	state: BlocksState['blockVariations'] = {},
	action: BlocksAction,
): BlocksState['blockVariations'] {
	switch (action.type) {
		case 'ADD_BLOCK_TYPES':
			return withDeclared(state, action.blockTypes, (type) => type.variations ?? []);
		case 'ADD_BLOCK_VARIATIONS': {
			const { blockName, variations } = action;
			return {
				...state,
				[blockName]: firstOfEachName([...(state[blockName] ?? []), ...variations]),
			};
		}
		case 'REMOVE_BLOCK_VARIATIONS': {
			const { blockName, variationNames } = action;
			const kept = (state[blockName] ?? []).filter(({ name }) => !variationNames.includes(name));
			return { ...state, [blockName]: kept };
		}
	}
	return state;
}

function specialName(setType: SpecialNameAction) {
	return (state: string | null = null, action: BlocksAction): string | null => {
		if (action.type === setType) return (action as { name?: string | null }).name || null;
		if (action.type === 'REMOVE_BLOCK_TYPES' && state !== null && action.names.includes(state)) {
			return null;
		}
		return state;
	};
}

function categories(
	state: BlocksState['categories'] = DEFAULT_CATEGORIES,
	action: BlocksAction,
): BlocksState['categories'] {
	switch (action.type) {
		case 'SET_CATEGORIES':
			return action.categories ?? [];
		case 'UPDATE_CATEGORY': {
			const { slug, category } = action;
			if (!category || Object.keys(category).length === 0) return state;
			if (!state.some((entry) => entry.slug === slug)) return state;
			return state.map((entry) => (entry.slug === slug ? { ...entry, ...category } : entry));
		}
	}
	return state;
}

function collections(
	state: BlocksState['collections'] = {},
	action: BlocksAction,
): BlocksState['collections'] {
	switch (action.type) {
		case 'ADD_BLOCK_COLLECTION': {
			const { namespace, title, icon } = action;
			return { ...state, [namespace]: { title, icon } };
		}
		case 'REMOVE_BLOCK_COLLECTION':
			return withoutNames(state, [action.namespace]);
	}
	return state;
}

function blockBindingsSources(
	state: BlocksState['blockBindingsSources'] = {},
	action: BlocksAction,
): BlocksState['blockBindingsSources'] {
	if (action.type !== 'REGISTER_BLOCK_BINDINGS_SOURCE') return state;
	const { sourceName, sourceLabel, getValue, setValue, setValues, getPlaceholder } = action;
	const { lockAttributesEditing } = action;
	return {
		...state,
		[sourceName]: {
			label: sourceLabel,
			getValue,
			setValue,
			setValues,
			getPlaceholder,
			lockAttributesEditing: (...args) =>
				lockAttributesEditing ? lockAttributesEditing(...args) : true,
		},
	};
}

export const reducer = combineReducers({
	bootstrappedBlockTypes,
	unprocessedBlockTypes,
	blockTypes,
	blockStyles,
	blockVariations,
	defaultBlockName: specialName('SET_DEFAULT_BLOCK_NAME'),
	freeformFallbackBlockName: specialName('SET_FREEFORM_FALLBACK_BLOCK_NAME'),
	unregisteredFallbackBlockName: specialName('SET_UNREGISTERED_FALLBACK_BLOCK_NAME'),
	groupingBlockName: specialName('SET_GROUPING_BLOCK_NAME'),
	categories,
	collections,
	blockBindingsSources,
});

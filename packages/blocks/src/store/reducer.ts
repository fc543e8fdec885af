/*
 * Holds the store's state, in which block types, their metadata and their lists of styles and
 * variations are kept by name as functions. Announcing a block type therefore stores functions
 * without doing their work, which starts when an entry is read. A new entry often builds on the
 * one it replaces, which it reaches through the state from before the action. One action can touch
 * several parts: added types go into the block types and also renew the styles and variations that
 * they declare. A part that an action doesn't concern returns the same state object.
 */
import { combineReducers, once } from '@veltrane/data';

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
	| { type: 'ANNOUNCE_BLOCK_TYPES'; blockTypes: ByName<AnnouncedBlockType> }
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

/**
 * These share one action shape because `specialName` makes the reducer for each of them.
 */
type SpecialNameAction =
	| 'SET_DEFAULT_BLOCK_NAME'
	| 'SET_FREEFORM_FALLBACK_BLOCK_NAME'
	| 'SET_UNREGISTERED_FALLBACK_BLOCK_NAME'
	| 'SET_GROUPING_BLOCK_NAME';

type ByName<T> = Readonly<Record<string, T>>;

/** A block type of which only the name is known until the type is first needed. */
export interface AnnouncedBlockType {
	/**
	 * Gives the metadata, which the reducer merges with what it already has under the name.
	 */
	bootstrapped: () => BlockSettings;
	unprocessed: () => BlockSettings | undefined;
	/** Returns undefined if a check of the block type fails. */
	finished: () => BlockType | undefined;
}

export interface BlocksState {
	bootstrappedBlockTypes: ByName<() => BlockSettings>;
	unprocessedBlockTypes: ByName<() => BlockSettings | undefined>;
	/**
	 * A name in here doesn't prove that there is a usable type: the function returns undefined if
	 * a check failed.
	 */
	blockTypes: ByName<() => BlockType | undefined>;
	/**
	 * Holds both the styles that the type declares and those registered separately. A block can
	 * have a list before its type is added.
	 */
	blockStyles: ByName<() => readonly BlockStyle[] | undefined>;
	blockVariations: ByName<() => readonly BlockVariation[] | undefined>;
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
	// `state` is the state before the action, so `state[name]` is the previous entry and not the
	// one being made. Reading the new state here would make the function call itself.
	const add = (name: string, blockType: () => BlockSettings) =>
		once(() => withMetadata(state[name]?.(), blockType(), name));
	switch (action.type) {
		case 'ADD_BOOTSTRAPPED_BLOCK_TYPE':
			return { ...state, [action.name]: add(action.name, () => action.blockType) };
		case 'ANNOUNCE_BLOCK_TYPES':
			return withEach(state, action.blockTypes, ({ bootstrapped }, name) =>
				add(name, bootstrapped),
			);
		// After a removal, the next metadata for the name count as the first again.
		case 'REMOVE_BLOCK_TYPES':
			return withoutNames(state, action.names);
	}
	return state;
}

/**
 * Returns the metadata that were stored first for a block type. Of later metadata, only `blockHooks` and
 * `allowedBlocks` are added, if the first metadata lack them.
 */
function withMetadata(
	known: BlockSettings | undefined,
	blockType: BlockSettings,
	name: string,
): BlockSettings {
	if (!known) return withCamelCaseKeys(blockType, name);
	// An explicit null in the later metadata adds nothing, as the spreads below skip falsy values.
	const { blockHooks = known.blockHooks, allowedBlocks = known.allowedBlocks } = blockType;
	return {
		...known,
		...(known.blockHooks === undefined && blockHooks && { blockHooks }),
		...(known.allowedBlocks === undefined && allowedBlocks && { allowedBlocks }),
	};
}

function withCamelCaseKeys(blockType: BlockSettings, name: string): BlockSettings {
	const record: Record<string, unknown> = {};
	for (const [key, value] of Object.entries(blockType)) {
		// Null must not get through: the metadata are later spread over the default values of a
		// block type, and a null would replace a default such as the empty list of keywords.
		if (value === null || value === undefined) continue;
		// Turns `api_version` and `api-version` into `apiVersion`. A key that is already in camel
		// case stays as it is.
		record[key.replace(/[_-]+([a-z0-9])/g, (_, letter: string) => letter.toUpperCase())] = value;
	}
	// The name comes last so that it wins over a name in the metadata.
	return { ...record, name };
}

function unprocessedBlockTypes(
	state: BlocksState['unprocessedBlockTypes'] = {},
	action: BlocksAction,
): BlocksState['unprocessedBlockTypes'] {
	switch (action.type) {
		case 'ADD_UNPROCESSED_BLOCK_TYPE':
			// Later settings replace earlier ones as a whole. Settings of undefined are stored
			// too, so the type is still found when the filters run again.
			return { ...state, [action.name]: () => action.blockType };
		case 'ANNOUNCE_BLOCK_TYPES':
			return withEach(state, action.blockTypes, ({ unprocessed }) => unprocessed);
		case 'REMOVE_BLOCK_TYPES':
			return withoutNames(state, action.names);
	}
	return state;
}

/** Returns the block types that an action adds, by name. */
function typesAddedBy(action: BlocksAction): ByName<() => BlockType | undefined> | undefined {
	switch (action.type) {
		case 'ADD_BLOCK_TYPES':
			// Wraps the finished types in functions, so that both actions give the same shape. If
			// a name occurs twice in the list, the last type wins.
			return Object.fromEntries(action.blockTypes.map((type) => [type.name, () => type]));
		case 'ANNOUNCE_BLOCK_TYPES':
			// The function must be stored itself and not wrapped, because `isAnnounced` compares
			// it by identity to see whether the type is still registered.
			return withEach({}, action.blockTypes, ({ finished }) => finished);
	}
	return undefined;
}

function blockTypes(
	state: BlocksState['blockTypes'] = {},
	action: BlocksAction,
): BlocksState['blockTypes'] {
	if (action.type === 'REMOVE_BLOCK_TYPES') return withoutNames(state, action.names);
	const added = typesAddedBy(action);
	return added ? { ...state, ...added } : state;
}

function withEach<Added, T>(
	state: ByName<T>,
	added: ByName<Added>,
	entryOf: (added: Added, name: string) => T,
): ByName<T> {
	const next: Record<string, T> = { ...state };
	// `entryOf` runs at once for each name, so it should return a function that does the costly
	// work and not do that work itself.
	for (const name of Object.keys(added)) next[name] = entryOf(added[name]!, name);
	return next;
}

/**
 * Returns the same object if none of the names is there, so that removing unknown names doesn't
 * count as a change.
 */
function withoutNames<T>(state: ByName<T>, names: readonly string[]): ByName<T> {
	return names.some((name) => Object.hasOwn(state, name))
		? (omit(state, names) as ByName<T>)
		: state;
}

/**
 * The source 'block' marks an entry that the block type declares. Such entries are replaced when
 * the type is added again.
 */
interface Named {
	name: string;
	source?: string;
}

type Lists<T> = ByName<() => readonly T[] | undefined>;

/**
 * Updates the styles or variations of the added block types. Those that a type declares come first. Those
 * that were registered separately stay when the type is added again.
 */
function withDeclared<T extends Named>(
	state: Lists<T>,
	types: ByName<() => BlockType | undefined>,
	declared: (type: BlockType) => readonly T[] | undefined,
): Lists<T> {
	return withEach(state, types, (getType, name) =>
		once(() => {
			// Reading the list also creates an announced type. If the type declares a and b, and
			// the list before held a from the type and c registered separately, the result is a,
			// b, c. A separate entry named b would give way to the declared one.
			const [type, before] = [getType(), state[name]?.()];
			// The type failed a check, or was no longer registered when it was asked for. The
			// earlier list is kept unchanged.
			if (!type) return before;
			return firstOfEachName([
				...(declared(type) ?? []).map((entry) => ({ ...entry, source: 'block' })),
				...(before ?? []).filter(({ source }) => source !== 'block'),
			]);
		}),
	);
}

function firstOfEachName<T extends Named>(entries: readonly T[]): T[] {
	const seen = new Set<string>();
	// `add` returns the set, which is truthy, so the first entry with a name is kept and noted in
	// one step.
	return entries.filter(({ name }) => !seen.has(name) && seen.add(name));
}

/** Replaces the lists of the named blocks. `change` creates each new list from the previous one. */
function withChanged<T>(
	state: Lists<T>,
	names: readonly string[],
	change: (before: readonly T[]) => readonly T[],
): Lists<T> {
	// The change runs when the list is first read, and starts from an empty list if the block has
	// none. The block type needn't be registered yet.
	const changed = names.map((name) => [name, once(() => change(state[name]?.() ?? []))]);
	return { ...state, ...Object.fromEntries(changed) };
}

function blockStyles(
	state: BlocksState['blockStyles'] = {},
	action: BlocksAction,
): BlocksState['blockStyles'] {
	switch (action.type) {
		case 'ADD_BLOCK_STYLES':
			// The existing styles come first, so a new style with a name that is taken is dropped.
			return withChanged(state, action.blockNames, (before) =>
				firstOfEachName([...before, ...action.styles]),
			);
		case 'REMOVE_BLOCK_STYLES':
			// This removes declared styles too, but they come back when the type is added again,
			// for example after the filters are reapplied.
			return withChanged(state, [action.blockName], (before) =>
				before.filter(({ name }) => !action.styleNames.includes(name)),
			);
	}
	const added = typesAddedBy(action);
	return added ? withDeclared(state, added, ({ styles }) => styles) : state;
}

function blockVariations(
	state: BlocksState['blockVariations'] = {},
	action: BlocksAction,
): BlocksState['blockVariations'] {
	switch (action.type) {
		case 'ADD_BLOCK_VARIATIONS':
			return withChanged(state, [action.blockName], (before) =>
				firstOfEachName([...before, ...action.variations]),
			);
		// As with styles, a removed variation that the type declares returns when the type is
		// added again.
		case 'REMOVE_BLOCK_VARIATIONS':
			return withChanged(state, [action.blockName], (before) =>
				before.filter(({ name }) => !action.variationNames.includes(name)),
			);
	}
	const added = typesAddedBy(action);
	return added ? withDeclared(state, added, ({ variations }) => variations) : state;
}

function specialName(setType: SpecialNameAction) {
	return (state: string | null = null, action: BlocksAction): string | null => {
		if (action.type === setType) return (action as { name?: string | null }).name || null;
		// Clears the name along with its block type, so that it doesn't point to a type that is
		// gone.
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
			// Undefined must become an empty list here: the default value of `state` applies
			// before anything is set, not to this action.
			return action.categories ?? [];
		case 'UPDATE_CATEGORY': {
			const { slug, category } = action;
			// An empty change or an unknown slug returns the same list, so it doesn't count as a
			// change of state.
			if (!category || Object.keys(category).length === 0) return state;
			if (!state.some((entry) => entry.slug === slug)) return state;
			// The change may contain a new slug, which then renames the category. Spreading the
			// entry reads its title getter, so the updated entry holds the title as a plain value.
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
			// Replaces the collection as a whole, so leaving out the icon removes an earlier one.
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
	// A source registered again under the same name replaces the earlier one, with no fields
	// carried over.
	return {
		...state,
		[sourceName]: {
			label: sourceLabel,
			getValue,
			setValue,
			setValues,
			getPlaceholder,
			// Without a function from the source, editing of the bound attributes is locked.
			// Callers can call this without checking that it exists.
			lockAttributesEditing: (...args) =>
				lockAttributesEditing ? lockAttributesEditing(...args) : true,
		},
	};
}

/**
 * The keys must match those of `BlocksState`, as the selectors read the state by these names.
 */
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

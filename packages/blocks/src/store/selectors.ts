import { createSelector } from '@veltrane/data';
import removeAccents from 'remove-accents';

import type { BlockAttributeValues, BlockType, BlockVariation, VariationScope } from '../types';
import type { BlocksState } from './reducer';

const DEFAULT_SCOPE: readonly VariationScope[] = ['block', 'inserter'];

type NameOrType = string | BlockType | null | undefined;

/** Returns all block types in the order of registration. */
export const getBlockTypes = createSelector(
	(state: BlocksState): BlockType[] =>
		Object.values(state.blockTypes).flatMap((getType) => getType() ?? []),
	(state: BlocksState) => [state.blockTypes],
);

/**
 * Returns the names of all block types in the order of registration. Doesn't create the types that
 * `announceBlockTypes` has added.
 */
export const getBlockTypeNames = createSelector(
	(state: BlocksState) => Object.keys(state.blockTypes),
	(state: BlocksState) => [state.blockTypes],
);

export function getBlockType(state: BlocksState, name: string): BlockType | undefined {
	// A name may come from a post, and `blockTypes` inherits properties such as "constructor".
	return Object.hasOwn(state.blockTypes, name) ? state.blockTypes[name]!() : undefined;
}

export function getBlockStyles(state: BlocksState, name: string) {
	return state.blockStyles[name]?.();
}

/** Returns the block type's variations, or only those that are offered in the given scope. */
export const getBlockVariations = createSelector(
	(state: BlocksState, name: string, scope?: VariationScope) => {
		const variations = state.blockVariations[name]?.();
		if (!variations || !scope) return variations;
		return variations.filter((variation) => (variation.scope ?? DEFAULT_SCOPE).includes(scope));
	},
	(state: BlocksState, name: string) => [state.blockVariations[name]],
);

/** Returns the first variation that matches the attributes. */
export function getActiveBlockVariation(
	state: BlocksState,
	name: string,
	attributes: BlockAttributeValues,
	scope?: VariationScope,
): BlockVariation | undefined {
	const schemas = getBlockType(state, name)?.attributes ?? {};
	return getBlockVariations(state, name, scope)?.find(({ isActive, attributes: own = {} }) => {
		if (typeof isActive === 'function') return isActive(attributes, own);
		if (!Array.isArray(isActive)) return false;
		const paths = isActive.filter((path: string) => Object.hasOwn(schemas, path.split('.')[0]!));
		return (
			paths.length > 0 &&
			paths.every((path: string) => {
				const value = valueAt(attributes, path);
				return value !== undefined && value === valueAt(own, path);
			})
		);
	});
}

/** Returns the last variation that is marked as the default, or else the first variation. */
export function getDefaultBlockVariation(
	state: BlocksState,
	name: string,
	scope?: VariationScope,
): BlockVariation | undefined {
	const variations = getBlockVariations(state, name, scope);
	return variations?.findLast(({ isDefault }) => isDefault) ?? variations?.[0];
}

export const getCategories = (state: BlocksState) => state.categories;
export const getCollections = (state: BlocksState) => state.collections;
export const getDefaultBlockName = (state: BlocksState) => state.defaultBlockName;
export const getFreeformFallbackBlockName = (state: BlocksState) => state.freeformFallbackBlockName;
export const getUnregisteredFallbackBlockName = (state: BlocksState) =>
	state.unregisteredFallbackBlockName;
export const getGroupingBlockName = (state: BlocksState) => state.groupingBlockName;

/**
 * Returns the names of the block types that list the named type as one of their parents.
 */
export const getChildBlockNames = createSelector(
	(state: BlocksState, name: string): string[] =>
		getBlockTypes(state)
			.filter((type) => type.parent?.includes(name))
			.map((type) => type.name),
	(state: BlocksState) => [state.blockTypes],
);

export function hasChildBlocks(state: BlocksState, name: string): boolean {
	return getChildBlockNames(state, name).length > 0;
}

export function hasChildBlocksWithInserterSupport(state: BlocksState, name: string): boolean {
	return getChildBlockNames(state, name).some((child) =>
		hasBlockSupport(state, child, 'inserter', true),
	);
}

/** Returns the value at this path in the block type's supports, or the default if there is none. */
export function getBlockSupport(
	state: BlocksState,
	nameOrType: NameOrType,
	feature: string | readonly string[],
	defaultSupport?: unknown,
): unknown {
	return valueAt(resolveType(state, nameOrType)?.supports, feature) ?? defaultSupport;
}

export function hasBlockSupport(
	state: BlocksState,
	nameOrType: NameOrType,
	feature: string | readonly string[],
	defaultSupport?: unknown,
): boolean {
	return Boolean(getBlockSupport(state, nameOrType, feature, defaultSupport));
}

/** Whether the block type matches a search term that the user has typed. */
export function isMatchingSearchTerm(
	state: BlocksState,
	nameOrType: NameOrType,
	searchTerm = '',
): boolean {
	const type = resolveType(state, nameOrType);
	if (!type) return false;
	const term = normalizeText(searchTerm);
	return [type.title, ...(type.keywords ?? []), type.category, type.description].some((text) =>
		normalizeText(text).includes(term),
	);
}

export const __experimentalHasContentRoleAttribute = createSelector(
	(state: BlocksState, name: string): boolean =>
		Object.values(getBlockType(state, name)?.attributes ?? {}).some(
			(schema) => schema.__experimentalRole === 'content',
		),
	(state: BlocksState, name: string) => [state.blockTypes[name]],
);

function resolveType(state: BlocksState, nameOrType: NameOrType): BlockType | null | undefined {
	return typeof nameOrType === 'string' ? getBlockType(state, nameOrType) : nameOrType;
}

function normalizeText(text: unknown): string {
	return typeof text === 'string' ? removeAccents(text).toLowerCase().trim() : '';
}

/**
 * Returns the value at a path of keys, which is a list or a text with dots. Returns undefined instead of
 * null.
 */
export function valueAt(record: unknown, path: string | readonly string[]): unknown {
	if (typeof path === 'string' && !path.includes('.')) {
		return (record as Record<string, unknown> | null | undefined)?.[path] ?? undefined;
	}
	let value = record;
	for (const key of typeof path === 'string' ? path.split('.') : path) {
		if (value === null || value === undefined) return undefined;
		value = (value as Record<string, unknown>)[key];
	}
	return value ?? undefined;
}

import { createSelector } from '@veltrane/data';
import removeAccents from 'remove-accents';

import type { BlockAttributeValues, BlockType, BlockVariation, VariationScope } from '../types';
import type { BlocksState } from './reducer';

const DEFAULT_SCOPE: readonly VariationScope[] = ['block', 'inserter'];

type NameOrType = string | BlockType | null | undefined;

/** Every block type, in the order of registration. */
export const getBlockTypes = createSelector(
	(state: BlocksState): BlockType[] =>
		Object.values(state.blockTypes).flatMap((getType) => getType() ?? []),
	(state: BlocksState) => [state.blockTypes],
);

/** The names of the block types in their order, without making those that were only announced. */
export const getBlockTypeNames = createSelector(
	(state: BlocksState) => Object.keys(state.blockTypes),
	(state: BlocksState) => [state.blockTypes],
);

export function getBlockType(state: BlocksState, name: string): BlockType | undefined {
	// Some names come from a post, and every object has a "constructor".
	return Object.hasOwn(state.blockTypes, name) ? state.blockTypes[name]!() : undefined;
}

export function getBlockStyles(state: BlocksState, name: string) {
	return state.blockStyles[name]?.();
}

/** The block's variations; with a scope, those offered there. */
export const getBlockVariations = createSelector(
	(state: BlocksState, name: string, scope?: VariationScope) => {
		const variations = state.blockVariations[name]?.();
		if (!variations || !scope) return variations;
		return variations.filter((variation) => (variation.scope ?? DEFAULT_SCOPE).includes(scope));
	},
	(state: BlocksState, name: string) => [state.blockVariations[name]],
);

/** The first variation that the attributes match. */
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

/** The last variation that calls itself the default, else the first. */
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

/** The types that may only stand directly inside the named one. */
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

/** The value of a support, found by its path; the default when the type doesn't say. */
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

/** Whether someone who types the term may be looking for this block. */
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

/** The value at a path of keys, given as a list or joined by dots; a null on the way counts as absent. */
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

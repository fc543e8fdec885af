import type { GlobalStylesConfig } from '@veltrane/block-editor/browser';
import type { EntityRecord } from '@veltrane/core-data';

type Tree = Record<string, unknown>;

/** Whether the key would let a site's data change the prototype that all objects share. */
const isForbidden = (key: string | number) =>
	key === '__proto__' || key === 'constructor' || key === 'prototype';

const isPlain = (value: unknown): value is Tree =>
	typeof value === 'object' &&
	value !== null &&
	[Object.prototype, null].includes(Object.getPrototypeOf(value));

function merge(under: unknown, over: unknown, lists: 'replace' | 'join'): unknown {
	if (lists === 'join' && Array.isArray(under) && Array.isArray(over)) {
		return [...under, ...over];
	}
	if (!isPlain(under) || !isPlain(over)) {
		return over;
	}
	const merged = { ...under };
	for (const [key, value] of Object.entries(over)) {
		if (!isForbidden(key)) {
			merged[key] = merge(Object.hasOwn(under, key) ? under[key] : undefined, value, lists);
		}
	}
	return merged;
}

/**
 * Merges the user's configuration into the theme's. Objects are merged key by key, while a list of the user
 * replaces the theme's list.
 */
export const mergeBaseAndUserConfigs = (base: GlobalStylesConfig, user: GlobalStylesConfig) =>
	merge(base, user, 'replace') as GlobalStylesConfig;

/**
 * Sets a value in the object itself, and creates missing levels of the path: a list if the next key is an
 * integer, or else an object. Does nothing if the path has a forbidden key.
 */
export function setValueAtPath<Target>(
	object: Target,
	path: readonly (string | number)[],
	value: unknown,
): Target {
	if (!object || typeof object !== 'object' || path.some(isForbidden)) {
		return object;
	}
	let level = object as Tree;
	for (const [index, key] of path.entries()) {
		if (index === path.length - 1) {
			level[key] = value;
		} else if (!Object.hasOwn(level, key) || !level[key] || typeof level[key] !== 'object') {
			level[key] = Number.isInteger(path[index + 1]) ? [] : {};
		}
		level = level[key] as Tree;
	}
	return object;
}

export interface SharedVariation {
	blockType: string;
	name: string;
	variation: EntityRecord;
}

/**
 * Returns the styles that the user defined for several block types at once, with one entry for each block
 * type.
 */
export const getSharedVariations = ({ styles }: GlobalStylesConfig): SharedVariation[] =>
	Object.entries<EntityRecord>(
		(styles?.blocks?.variations as EntityRecord | undefined) ?? {},
	).flatMap(([name, variation]) =>
		Array.isArray(variation?.blockTypes)
			? variation.blockTypes.map((blockType: string) => ({ blockType, name, variation }))
			: [],
	);

/**
 * Returns the configuration with each shared variation copied to all of its block types. Values that the
 * configuration has for a single block type take precedence.
 */
export function withSharedVariations(config: GlobalStylesConfig): GlobalStylesConfig {
	const variations = getSharedVariations(config);
	const copies = {};
	for (const { blockType, name, variation } of variations) {
		setValueAtPath(copies, ['styles', 'blocks', blockType, 'variations', name], variation);
	}
	return variations.length > 0 ? (merge(copies, config, 'join') as GlobalStylesConfig) : config;
}

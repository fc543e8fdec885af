import type { GlobalStylesConfig } from '@veltrane/block-editor/browser';
import type { EntityRecord } from '@veltrane/core-data';

type Tree = Record<string, unknown>;

/** Keys that would lead from a site's data into what all objects share. */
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

/** The user's choices over the theme's: objects key by key, while a list takes the place of a list. */
export const mergeBaseAndUserConfigs = (base: GlobalStylesConfig, user: GlobalStylesConfig) =>
	merge(base, user, 'replace') as GlobalStylesConfig;

/**
 * Writes a value into the object itself, and makes the levels that are missing: a list before a whole
 * number, else an object. A path with a forbidden key writes nothing.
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

/** The styles that the user made once for several block types: one entry for each of these. */
export const getSharedVariations = ({ styles }: GlobalStylesConfig): SharedVariation[] =>
	Object.entries<EntityRecord>(
		(styles?.blocks?.variations as EntityRecord | undefined) ?? {},
	).flatMap(([name, variation]) =>
		Array.isArray(variation?.blockTypes)
			? variation.blockTypes.map((blockType: string) => ({ blockType, name, variation }))
			: [],
	);

/** The config with these styles under each of their block types, below what it says there itself. */
export function withSharedVariations(config: GlobalStylesConfig): GlobalStylesConfig {
	const variations = getSharedVariations(config);
	const copies = {};
	for (const { blockType, name, variation } of variations) {
		setValueAtPath(copies, ['styles', 'blocks', blockType, 'variations', name], variation);
	}
	return variations.length > 0 ? (merge(copies, config, 'join') as GlobalStylesConfig) : config;
}

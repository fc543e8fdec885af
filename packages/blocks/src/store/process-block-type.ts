import { deprecated } from '@veltrane/deprecated';
import { applyFilters } from '@veltrane/hooks';
import { isValidElement } from 'react';

import type {
	BlockAttributeSchemas,
	BlockCategory,
	BlockDeprecation,
	BlockMetadata,
	BlockSettings,
	BlockType,
	BlockVariation,
} from '../types';
import { currentCategorySlug } from './categories';
import { BLOCK_ICON_DEFAULT, DEPRECATED_ENTRY_KEYS } from './constants';
import { isValidIcon, normalizeIconObject } from './icons';
import { isPlainRecord } from './is-plain-record';
import { omit } from './omit';
import { translateMetadata } from './translate-metadata';

const DOCUMENTATION = '/block-editor/developers/block-api/block-registration/#icon-optional';

const ATTRIBUTES_OF_EVERY_BLOCK: BlockAttributeSchemas = {
	lock: { type: 'object' },
	metadata: { type: 'object' },
};

/**
 * The finished block type made of a block's metadata and settings, or nothing when a check fails.
 * A failed check is reported on the console and never throws: one odd block must not keep the
 * editor from starting.
 */
export function processBlockType(
	name: string,
	bootstrapped: Partial<BlockMetadata> | undefined,
	settings: BlockSettings | undefined,
	categories: readonly BlockCategory[],
): BlockType | undefined {
	const metadata = bootstrapped && translateMetadata(bootstrapped);
	const candidate = {
		name,
		icon: BLOCK_ICON_DEFAULT,
		keywords: [],
		attributes: {},
		providesContext: {},
		usesContext: [],
		selectors: {},
		supports: {},
		styles: [],
		blockHooks: {},
		save: () => null,
		...metadata,
		...settings,
		variations: mergeVariations(listOf(metadata?.variations), listOf(settings?.variations)),
	};

	const filtered: unknown = applyFilters('blocks.registerBlockType', candidate, name, null);
	if (!isPlainRecord(filtered)) return refuse('Block settings must be a valid object.');

	const type = { ...filtered } as BlockType;
	if (type.description && typeof type.description !== 'string') {
		deprecated('Declaring non-string block descriptions', { since: '6.2' });
	}
	type.attributes = withAttributesOfEveryBlock(type.attributes);
	if (type.deprecated) {
		type.deprecated = listOf(type.deprecated).map((entry) =>
			processEarlierVersion(candidate, entry),
		);
	}

	if (typeof type.save !== 'function') {
		return refuse('The "save" property must be a valid function.');
	}
	if ('edit' in type && !isComponentType(type.edit)) {
		return refuse('The "edit" property must be a valid component.');
	}
	if ('category' in type) {
		type.category = currentCategorySlug(type.category!);
		if (!categories.some(({ slug }) => slug === type.category)) {
			console.warn(
				`The block "${name}" is registered with an invalid category "${type.category}".`,
			);
			delete type.category;
		}
	}
	if (!('title' in type) || type.title === '') {
		return refuse(`The block "${name}" must have a title.`);
	}
	if (typeof type.title !== 'string') return refuse('Block titles must be strings.');

	type.icon = normalizeIconObject(type.icon);
	if (!isValidIcon(type.icon.src)) {
		return refuse(
			`The icon passed is invalid. The icon should be a string, an element, a function, or an object following the specifications documented in ${DOCUMENTATION}`,
		);
	}
	return type;
}

/** The records that a plug-in gave, if it gave a list. */
const listOf = <Item extends object>(given: readonly Item[] | null | undefined): Item[] =>
	Array.isArray(given) ? (given as readonly Item[]).filter((item) => isPlainRecord(item)) : [];

function refuse(message: string): undefined {
	console.error(message);
}

/** An earlier version is filtered as a whole block type, so that the block supports add their attributes to it too. */
function processEarlierVersion(candidate: object, entry: BlockDeprecation): BlockDeprecation {
	const filtered: unknown = applyFilters(
		'blocks.registerBlockType',
		{ ...omit(candidate, DEPRECATED_ENTRY_KEYS), ...entry },
		(candidate as BlockType).name,
		entry,
	);
	// Posts need the version all the same when a filter knows nothing of such.
	const source = isPlainRecord(filtered) ? filtered : entry;
	const version: BlockDeprecation = {};
	for (const key of [...DEPRECATED_ENTRY_KEYS, 'isStillWritten'] as const) {
		if (key in source) (version as Record<string, unknown>)[key] = source[key];
	}
	version.attributes = withAttributesOfEveryBlock(version.attributes);
	return version;
}

/** Locks, custom names and pattern bindings belong to every block; undeclared they would be lost on the way through. */
function withAttributesOfEveryBlock(
	attributes: BlockAttributeSchemas | undefined,
): BlockAttributeSchemas {
	const lacking = omit(ATTRIBUTES_OF_EVERY_BLOCK, Object.keys(attributes ?? {}));
	return { ...attributes, ...lacking } as BlockAttributeSchemas;
}

function mergeVariations(
	declared: readonly BlockVariation[],
	added: readonly BlockVariation[],
): BlockVariation[] {
	const merged = [...declared];
	for (const variation of added) {
		const index = merged.findIndex(({ name }) => name === variation.name);
		if (index === -1) merged.push(variation);
		else merged[index] = { ...merged[index], ...variation };
	}
	return merged;
}

function isComponentType(value: unknown): boolean {
	if (typeof value === 'string' || typeof value === 'function') return true;
	return (
		typeof value === 'object' && value !== null && '$$typeof' in value && !isValidElement(value)
	);
}

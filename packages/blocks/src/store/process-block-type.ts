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
 * Creates the finished block type from a block's metadata and settings, or returns undefined if a check
 * fails. A failed check is reported on the console and never throws, as one faulty block type must not keep
 * the editor from starting.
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

/** Returns the records in a list from a plug-in, or an empty list if the plug-in gave anything else. */
const listOf = <Item extends object>(given: readonly Item[] | null | undefined): Item[] =>
	Array.isArray(given) ? (given as readonly Item[]).filter((item) => isPlainRecord(item)) : [];

function refuse(message: string): undefined {
	console.error(message);
}

/**
 * Passes an earlier version through the filters as a whole block type, so that block supports add their
 * attributes to it too.
 */
function processEarlierVersion(candidate: object, entry: BlockDeprecation): BlockDeprecation {
	const filtered: unknown = applyFilters(
		'blocks.registerBlockType',
		{ ...omit(candidate, DEPRECATED_ENTRY_KEYS), ...entry },
		(candidate as BlockType).name,
		entry,
	);
	// If a filter can't handle earlier versions and returns no record, the version is used unfiltered, as
	// stored posts need it.
	const source = isPlainRecord(filtered) ? filtered : entry;
	const version: BlockDeprecation = {};
	for (const key of [...DEPRECATED_ENTRY_KEYS, 'isStillWritten'] as const) {
		if (key in source) (version as Record<string, unknown>)[key] = source[key];
	}
	version.attributes = withAttributesOfEveryBlock(version.attributes);
	return version;
}

/**
 * Adds the attributes that every block can have: locks, custom names and pattern bindings. If they weren't
 * declared, they would be lost between reading and saving a post.
 */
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

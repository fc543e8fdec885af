import { dispatch, once } from '@veltrane/data';

import { unlock } from '../lock-unlock';
import { getBlockType } from './registry';
import { type PrivateDispatch, store } from '../store';
import type { BlockAttributeValues, BlockMetadata, BlockSettings, BlockType } from '../types';

const BLOCK_NAME = /^[a-z][a-z0-9-]*\/[a-z][a-z0-9-]*$/;

/**
 * The fields of a block's metadata that belong to its type. Others, such as those for scripts and style
 * sheets, are only used by sites.
 */
const METADATA_KEYS = [
	'textdomain',
	'apiVersion',
	'title',
	'category',
	'parent',
	'ancestor',
	'icon',
	'description',
	'keywords',
	'attributes',
	'providesContext',
	'usesContext',
	'selectors',
	'supports',
	'styles',
	'example',
	'variations',
	'blockHooks',
	'allowedBlocks',
] as const;

const privateDispatch = () => unlock<PrivateDispatch>(dispatch(store));

/**
 * Registers a block type by its name, or by its metadata, which contain the name. Returns the finished type,
 * or undefined if the name is malformed or taken, or if a check of the settings fails.
 */
export function registerBlockType<A = BlockAttributeValues>(
	nameOrMetadata: string | BlockMetadata,
	settings?: BlockSettings<A>,
): BlockType | undefined {
	const metadata = typeof nameOrMetadata === 'object' ? nameOrMetadata : undefined;
	const name = metadata ? metadata.name : nameOrMetadata;
	if (typeof name !== 'string' || !BLOCK_NAME.test(name) || getBlockType(name)) return undefined;

	if (metadata) privateDispatch().addBootstrappedBlockType(name, recordOf(metadata));
	privateDispatch().addUnprocessedBlockType(name, settings as BlockSettings | undefined);
	return getBlockType(name);
}

function recordOf(metadata: BlockMetadata): BlockSettings {
	const known = METADATA_KEYS.filter((key) => key in metadata);
	return Object.fromEntries(known.map((key) => [key, metadata[key]]));
}

/**
 * Adds the view in which a block is edited to its settings. Texts in the settings stay getters, so that they
 * follow the language.
 */
export const withEdit = (settings: BlockSettings, edit: BlockSettings['edit']): BlockSettings =>
	edit ? Object.defineProperties({ edit }, Object.getOwnPropertyDescriptors(settings)) : settings;

/** All that is needed to read and save blocks of a type, without the view in which they are edited. */
export interface BlockModel {
	metadata?: BlockMetadata;
	// Each block type has attributes of its own, which the type of a list of models can't describe.
	// oxlint-disable-next-line typescript/no-explicit-any
	settings: BlockSettings<any>;
}

/**
 * Registers block types by their names alone, in the given order. Names that are taken are skipped. Each type
 * is created, filtered and checked when it is first needed, so that a post appears without waiting for types
 * that it doesn't use. A filter that is added after that applies to all types through
 * `reapplyBlockTypeFilters`.
 */
export function announceBlockTypes(
	models: Readonly<Record<string, () => BlockModel>>,
	getEdit?: (name: string) => BlockSettings['edit'],
): void {
	privateDispatch().announceBlockTypes(
		Object.keys(models).map((name) => {
			const getModel = once(models[name]!);
			return {
				name,
				bootstrapped: () => recordOf(getModel().metadata ?? { name }),
				unprocessed: () => withEdit(getModel().settings, getEdit?.(name)),
			};
		}),
	);
}

/** Removes a block type and returns it. */
export function unregisterBlockType(name: string): BlockType | undefined {
	const type = getBlockType(name);
	if (type) dispatch(store).removeBlockTypes(name);
	return type;
}

/** Stores metadata that a server has sent until the block types are registered. */
export function unstable__bootstrapServerSideBlockDefinitions(
	definitions: Readonly<Record<string, BlockSettings>>,
): void {
	for (const [name, definition] of Object.entries(definitions)) {
		privateDispatch().addBootstrappedBlockType(name, definition);
	}
}

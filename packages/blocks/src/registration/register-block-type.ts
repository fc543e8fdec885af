import { dispatch, once } from '@veltrane/data';

import { unlock } from '../lock-unlock';
import { getBlockType } from './registry';
import { type PrivateDispatch, store } from '../store';
import type { BlockAttributeValues, BlockMetadata, BlockSettings, BlockType } from '../types';

const BLOCK_NAME = /^[a-z][a-z0-9-]*\/[a-z][a-z0-9-]*$/;

/** What a block's metadata says about its type; scripts, style sheets and the like concern others. */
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
 * Registers a kind of block by its name, or by its metadata with the name in it. Returns the
 * finished type, or nothing for a name that is malformed or taken and for settings that fail a
 * check.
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

/** Gives a block the view in which it is edited. Texts in its settings stay getters, so that they follow the language. */
export const withEdit = (settings: BlockSettings, edit: BlockSettings['edit']): BlockSettings =>
	edit ? Object.defineProperties({ edit }, Object.getOwnPropertyDescriptors(settings)) : settings;

/** What is known of a kind of block without looking at it: all that a post needs to be read and written. */
export interface BlockModel {
	metadata?: BlockMetadata;
	// Each kind has attributes of its own, which a list of kinds can't know.
	// oxlint-disable-next-line typescript/no-explicit-any
	settings: BlockSettings<any>;
}

/**
 * Registers kinds of blocks by their names alone, in the order given; names that are taken are left
 * out. Each is made, filtered and checked when somebody first asks for it, so that a post is on the
 * screen before the blocks that it doesn't hold. Until then filters may come and go; one that comes
 * later reaches all of them through `reapplyBlockTypeFilters`.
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

/** Removes a kind of block and returns what it was. */
export function unregisterBlockType(name: string): BlockType | undefined {
	const type = getBlockType(name);
	if (type) dispatch(store).removeBlockTypes(name);
	return type;
}

/** Keeps metadata that a server has sent, for when the block types are registered. */
export function unstable__bootstrapServerSideBlockDefinitions(
	definitions: Readonly<Record<string, BlockSettings>>,
): void {
	for (const [name, definition] of Object.entries(definitions)) {
		privateDispatch().addBootstrappedBlockType(name, definition);
	}
}

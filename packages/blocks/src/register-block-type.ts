import { dispatch } from '@veltrane/data';
import { _x } from '@veltrane/i18n';

import { unlock } from './lock-unlock';
import { getBlockType } from './registry';
import { store } from './store';
import type * as privateActions from './store/private-actions';
import type { BlockMetadata, BlockSettings, BlockType } from './types';

const BLOCK_NAME = /^[a-z][a-z0-9-]*\/[a-z][a-z0-9-]*$/;

/** What a block's metadata says about its type; scripts, style sheets and the like concern others. */
const METADATA_KEYS = [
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

/** The texts of a value that are translated, each with its context: of a text, of every entry of a list, of a record's fields. */
type Translatable = string | readonly [Translatable] | { readonly [field: string]: Translatable };

const TRANSLATED: { readonly [field: string]: Translatable } = {
	title: 'block title',
	description: 'block description',
	keywords: ['block keyword'],
	styles: [{ label: 'block style label' }],
};

const privateDispatch = () => unlock<BoundPrivateActions>(dispatch(store));
type BoundPrivateActions = {
	[Name in keyof typeof privateActions]: (
		...args: Parameters<(typeof privateActions)[Name]>
	) => unknown;
};

/**
 * Registers a kind of block by its name, or by its metadata with the name in it. Returns the
 * finished type, or nothing for a name that is malformed or taken and for settings that fail a
 * check.
 */
export function registerBlockType(
	nameOrMetadata: string | BlockMetadata,
	settings?: BlockSettings,
): BlockType | undefined {
	const metadata = typeof nameOrMetadata === 'object' ? nameOrMetadata : undefined;
	const name = metadata ? metadata.name : nameOrMetadata;
	if (typeof name !== 'string' || !BLOCK_NAME.test(name) || getBlockType(name)) return undefined;

	if (metadata) privateDispatch().addBootstrappedBlockType(name, settingsOf(metadata));
	privateDispatch().addUnprocessedBlockType(name, settings);
	return getBlockType(name);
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

function settingsOf(metadata: BlockMetadata): BlockSettings {
	const { textdomain } = metadata;
	const settings: BlockSettings = {};
	for (const key of METADATA_KEYS) {
		const value = metadata[key];
		if (value === undefined) continue;
		const texts = textdomain && value ? TRANSLATED[key] : undefined;
		(settings as Record<string, unknown>)[key] = texts
			? translate(value, texts, textdomain!)
			: value;
	}
	return settings;
}

function translate(value: unknown, texts: Translatable, textdomain: string): unknown {
	if (typeof texts === 'string') {
		return typeof value === 'string' ? _x(value, texts, textdomain) : value;
	}
	if (isList(texts)) {
		return Array.isArray(value)
			? value.map((entry) => translate(entry, texts[0], textdomain))
			: value;
	}
	if (typeof value !== 'object' || value === null) return value;
	return Object.fromEntries(
		Object.entries(value).map(([key, field]) => [
			key,
			texts[key] ? translate(field, texts[key], textdomain) : field,
		]),
	);
}

const isList = (texts: Translatable): texts is readonly [Translatable] => Array.isArray(texts);

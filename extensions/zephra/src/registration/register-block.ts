// Must be imported before block types are registered, as it adds the attributes of the types' supports.
import '@veltrane/block-editor/supports';
import {
	type BlockMetadata,
	type BlockModel,
	type BlockSettings,
	type BlockType,
	announceBlockTypes,
	registerBlockType,
} from '@veltrane/blocks';
import { getZephraExtensionAvailability } from '../site/initial-state';
import { getBlockIconProp } from './block-icon';
import { extensionLists } from './extension-lists';

export const PREFIX = 'zephra/';

// Each type of block has attributes of its own, so a list of types can't name them.
// oxlint-disable-next-line typescript/no-explicit-any
export type AnySettings = BlockSettings<any>;

export interface ChildBlock {
	/** The block's name without the plug-in's prefix. */
	name: string;
	settings: AnySettings;
}

/** Returns the settings with additions. Getters stay getters, so that texts follow the language. */
export const extend = (settings: AnySettings, more: AnySettings): AnySettings =>
	Object.defineProperties(
		{},
		{ ...Object.getOwnPropertyDescriptors(settings), ...Object.getOwnPropertyDescriptors(more) },
	);

const isOffered = (slug: string) => getZephraExtensionAvailability(slug).available;

const withBetaTitle = (name: string, settings: AnySettings): AnySettings =>
	extensionLists.beta?.includes(name)
		? extend(settings, { title: `${settings.title} (beta)` })
		: settings;

/** Returns the settings with the icon, title, attributes and variations of the metadata. */
function withMetadata(metadata: BlockMetadata, settings: AnySettings): AnySettings {
	const { title, attributes = {}, variations = [] } = metadata;
	return extend(settings, {
		icon: getBlockIconProp(metadata),
		title,
		attributes,
		...(variations.length > 0 && {
			variations: variations.map((each) => ({ ...each, icon: getBlockIconProp(each) })),
		}),
	});
}

/** Registers a block of the plug-in and its child blocks. Returns false if the site doesn't offer the block. */
export function registerZephraBlock(
	nameOrMetadata: string | BlockMetadata,
	settings: AnySettings,
	childBlocks: readonly ChildBlock[] = [],
	prefixed = true,
): BlockType | undefined | false {
	const given = typeof nameOrMetadata === 'string' ? nameOrMetadata : nameOrMetadata.name;
	const wasPrefixed = given.startsWith(PREFIX);
	const slug = wasPrefixed ? given.slice(PREFIX.length) : given;
	if (!isOffered(slug)) {
		return false;
	}
	const prefix = prefixed || wasPrefixed ? PREFIX : '';
	const type = registerBlockType(
		typeof nameOrMetadata === 'string' ? prefix + slug : nameOrMetadata,
		withBetaTitle(prefix + slug, settings),
	);
	for (const child of childBlocks) {
		registerBlockType(prefix + child.name, child.settings);
	}
	return type;
}

/** Registers a block like `registerZephraBlock`, with the icon, title and attributes of its metadata. */
export const registerZephraBlockFromMetadata = (
	metadata: BlockMetadata,
	settings: AnySettings,
	childBlocks?: readonly ChildBlock[],
	prefixed?: boolean,
): BlockType | undefined | false =>
	registerZephraBlock(metadata, withMetadata(metadata, settings), childBlocks, prefixed);

/** The views in which blocks are edited, by the blocks' names. */
export type Edits = Readonly<Record<string, BlockSettings['edit']>>;

/**
 * Registers a block and its child blocks if the site offers the block. `blocks` contains all of them by name,
 * without the plug-in's prefix. Each block type is created when it is first needed, since most posts contain
 * none of these blocks.
 */
export function announceZephraBlocks(
	slug: string,
	blocks: Readonly<Record<string, () => BlockModel>>,
	edits: Edits,
): void {
	if (!isOffered(slug)) {
		return;
	}
	const models = Object.entries(blocks).map(([each, getBlock]) => {
		const name = PREFIX + each;
		const getModel = () => {
			const { metadata, settings } = getBlock();
			const own = metadata ? withMetadata(metadata, settings) : settings;
			return { metadata, settings: withBetaTitle(name, own) };
		};
		return [name, getModel] as const;
	});
	announceBlockTypes(Object.fromEntries(models), (name) => edits[name]);
}

// Types gain what they support when they are registered.
import '@veltrane/block-editor/supports';
import {
	type BlockMetadata,
	type BlockSettings,
	type BlockType,
	registerBlockType,
} from '@veltrane/blocks';
import { getZephraExtensionAvailability } from '../site/initial-state';
import { getBlockIconProp } from './block-icon';
import { extensionLists } from './extension-lists';

export const PREFIX = 'zephra/';

// Each kind has attributes of its own, which a list of kinds can't know.
// oxlint-disable-next-line typescript/no-explicit-any
export type AnySettings = BlockSettings<any>;

export interface ChildBlock {
	/** Without the prefix. */
	name: string;
	settings: AnySettings;
}

/** The settings with more of them. Texts among them stay getters, so that they follow the language. */
export const extend = (settings: AnySettings, more: AnySettings): AnySettings =>
	Object.defineProperties(
		{},
		{ ...Object.getOwnPropertyDescriptors(settings), ...Object.getOwnPropertyDescriptors(more) },
	);

/** Registers a block of the plug-in and its children; gives false where the site doesn't offer it. */
export function registerZephraBlock(
	nameOrMetadata: string | BlockMetadata,
	settings: AnySettings,
	childBlocks: readonly ChildBlock[] = [],
	prefixed = true,
): BlockType | undefined | false {
	const given = typeof nameOrMetadata === 'string' ? nameOrMetadata : nameOrMetadata.name;
	const wasPrefixed = given.startsWith(PREFIX);
	const slug = wasPrefixed ? given.slice(PREFIX.length) : given;
	if (!getZephraExtensionAvailability(slug).available) {
		return false;
	}
	const prefix = prefixed || wasPrefixed ? PREFIX : '';
	const isBeta = extensionLists.beta?.includes(prefix + slug);
	const type = registerBlockType(
		typeof nameOrMetadata === 'string' ? prefix + slug : nameOrMetadata,
		isBeta ? extend(settings, { title: `${settings.title} (beta)` }) : settings,
	);
	for (const child of childBlocks) {
		registerBlockType(prefix + child.name, child.settings);
	}
	return type;
}

/** The same, with icon, title and attributes from the metadata. */
export function registerZephraBlockFromMetadata(
	metadata: BlockMetadata,
	settings: AnySettings,
	childBlocks?: readonly ChildBlock[],
	prefixed?: boolean,
): BlockType | undefined | false {
	const { title, attributes = {}, variations = [] } = metadata;
	const own = {
		icon: getBlockIconProp(metadata),
		title,
		attributes,
		...(variations.length > 0 && {
			variations: variations.map((each) => ({ ...each, icon: getBlockIconProp(each) })),
		}),
	};
	return registerZephraBlock(metadata, extend(settings, own), childBlocks, prefixed);
}

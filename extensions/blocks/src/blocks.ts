import { type BlockSettings, getChildBlockNames, unregisterBlockType } from '@veltrane/blocks';
import * as contactInfo from './contact-info';
import * as paywall from './paywall';
import { registerCategories } from './registration/categories';
import {
	type AnySettings,
	PREFIX,
	extend,
	registerZephraBlockFromMetadata,
} from './registration/register-block';
import * as tiledGallery from './tiled-gallery';

/** The views in which blocks are edited, by the blocks' names. */
export type Edits = Readonly<Record<string, BlockSettings['edit']>>;

/** Registers the blocks that the site offers for a post of this type; views make them editable. */
export function registerBlocks(edits: Edits = {}, postType = 'post'): void {
	const editable = (name: string, settings: AnySettings) =>
		edits[name] ? extend(settings, { edit: edits[name] }) : settings;

	registerCategories();
	registerZephraBlockFromMetadata(
		contactInfo.metadata,
		editable(contactInfo.metadata.name, contactInfo.settings),
		contactInfo.children.map(({ name, settings }) => ({
			name,
			settings: editable(PREFIX + name, settings),
		})),
	);
	// Decided before anything is parsed: elsewhere a paywall is kept as an unknown block, and still gates.
	if (postType === 'post' || postType === '') {
		registerZephraBlockFromMetadata(
			paywall.metadata,
			editable(paywall.metadata.name, paywall.settings),
		);
	} else {
		unregisterBlockType(paywall.metadata.name);
	}
	registerZephraBlockFromMetadata(
		tiledGallery.metadata,
		editable(tiledGallery.metadata.name, tiledGallery.settings),
	);
}

/** Takes block types away, with those that can stand only in them. */
export function unregisterBlocks(names: readonly string[]): void {
	for (const name of names.flatMap((parent) => [...getChildBlockNames(parent), parent])) {
		unregisterBlockType(name);
	}
}

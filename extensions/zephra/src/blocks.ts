import { getChildBlockNames, unregisterBlockType } from '@veltrane/blocks';
import * as contactInfo from './contact-info';
import { address } from './contact-info/address';
import { email } from './contact-info/email';
import { phone } from './contact-info/phone';
import * as paywall from './paywall';
import { registerCategories } from './registration/categories';
import { type Edits, PREFIX, announceZephraBlocks } from './registration/register-block';
import * as tiledGallery from './tiled-gallery';

/** Registers the blocks that the site offers for a post of this type; views make them editable. */
export function registerBlocks(edits: Edits = {}, postType = 'post'): void {
	registerCategories();
	const contact = {
		'contact-info': () => contactInfo,
		address: () => ({ settings: address }),
		email: () => ({ settings: email }),
		phone: () => ({ settings: phone }),
	};
	announceZephraBlocks('contact-info', contact, edits);
	// Decided before anything is parsed: elsewhere a paywall is kept as an unknown block, and still gates.
	if (postType === 'post' || postType === '') {
		announceZephraBlocks('paywall', { paywall: () => paywall }, edits);
	} else {
		unregisterBlockType(`${PREFIX}paywall`);
	}
	announceZephraBlocks('tiled-gallery', { 'tiled-gallery': () => tiledGallery }, edits);
}

/** Takes block types away, with those that can stand only in them. */
export function unregisterBlocks(names: readonly string[]): void {
	for (const name of names.flatMap((parent) => [...getChildBlockNames(parent), parent])) {
		unregisterBlockType(name);
	}
}

import { getChildBlockNames, unregisterBlockType } from '@veltrane/blocks';
import * as contactInfo from './contact-info';
import { address } from './contact-info/address';
import { email } from './contact-info/email';
import { phone } from './contact-info/phone';
import * as paywall from './paywall';
import { registerCategories } from './registration/categories';
import { type Edits, PREFIX, announceZephraBlocks } from './registration/register-block';
import * as tiledGallery from './tiled-gallery';

/**
 * Registers the blocks that the site offers for posts of this type. Without `edits`, the blocks can be read
 * and saved, but not edited.
 */
export function registerBlocks(edits: Edits = {}, postType = 'post'): void {
	registerCategories();
	const contact = {
		'contact-info': () => contactInfo,
		address: () => ({ settings: address }),
		email: () => ({ settings: email }),
		phone: () => ({ settings: phone }),
	};
	announceZephraBlocks('contact-info', contact, edits);
	// In other types of posts, a paywall stays an unknown block, which is kept and still takes effect on the
	// site. For this, it must be unregistered before the post is parsed.
	if (postType === 'post' || postType === '') {
		announceZephraBlocks('paywall', { paywall: () => paywall }, edits);
	} else {
		unregisterBlockType(`${PREFIX}paywall`);
	}
	announceZephraBlocks('tiled-gallery', { 'tiled-gallery': () => tiledGallery }, edits);
}

/** Unregisters blocks, together with the child blocks that are allowed only inside them. */
export function unregisterBlocks(names: readonly string[]): void {
	for (const name of names.flatMap((parent) => [...getChildBlockNames(parent), parent])) {
		unregisterBlockType(name);
	}
}

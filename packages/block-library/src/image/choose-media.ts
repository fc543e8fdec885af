import { areSameMedium } from '@veltrane/block-editor/uploads';
import type { PickedMedia } from '@veltrane/host';
import { LINK_DESTINATION_ATTACHMENT, leadsToItsFile, leadsToItsPage } from './link';
import type { ImageAttributes } from './schema';

/** The link of a picture that leads to its own file or page, once this one has taken its place; no other link. */
export function followMedia(
	media: { link?: string | undefined; url?: string | undefined },
	picture: Pick<ImageAttributes, 'href' | 'linkDestination' | 'rel' | 'url'>,
): Pick<ImageAttributes, 'href' | 'linkDestination'> {
	if (leadsToItsFile(picture)) {
		return { href: media.url };
	}
	return leadsToItsPage(picture)
		? { href: media.link, linkDestination: LINK_DESTINATION_ATTACHMENT }
		: {};
}

/**
 * What changes in a block once another picture is put in its place, or the same one again. A link of the writer's
 * own has nothing to do with the picture, and the words below it stay until there are others.
 */
export function chooseMedia(
	media: PickedMedia,
	block: ImageAttributes,
	defaultSize: string,
): Partial<ImageAttributes> {
	const { alt, caption, id, url } = media;
	const isSame = areSameMedium(media, block);
	return {
		id,
		alt: alt || (isSame ? block.alt : undefined),
		...(caption && { caption }),
		...followMedia(media, block),
		// The size that was chosen for it stays.
		...(isSame
			? { url: block.url }
			: { url, width: undefined, height: undefined, sizeSlug: defaultSize }),
	};
}

/** The same for what the host's editor made of the block's picture, which is described as before. */
export function chooseEdited(
	media: PickedMedia,
	block: ImageAttributes,
	defaultSize: string,
): Partial<ImageAttributes> {
	const { alt, ...changes } = chooseMedia(media, block, defaultSize);
	return { ...changes, ...(alt && { alt }) };
}

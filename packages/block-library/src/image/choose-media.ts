import { areSameMedium } from '@veltrane/block-editor/uploads';
import type { PickedMedia } from '@veltrane/host';
import { LINK_DESTINATION_ATTACHMENT, leadsToItsFile, leadsToItsPage } from './link';
import type { ImageAttributes } from './schema';

/**
 * Returns the changes to a picture's link when the picture is replaced. Only a link to the picture's own file
 * or page changes.
 */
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
 * Returns the changes to an image block when the user replaces its picture, or chooses the same picture
 * again. A link that the user has set has nothing to do with the picture and stays. The caption stays unless
 * the new picture has one.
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
		// The same picture keeps the size that the user has chosen.
		...(isSame
			? { url: block.url }
			: { url, width: undefined, height: undefined, sizeSlug: defaultSize }),
	};
}

/**
 * Returns the changes to an image block for the picture that the host's image editor has returned. The
 * alternative text stays unless the edited picture has one.
 */
export function chooseEdited(
	media: PickedMedia,
	block: ImageAttributes,
	defaultSize: string,
): Partial<ImageAttributes> {
	const { alt, ...changes } = chooseMedia(media, block, defaultSize);
	return { ...changes, ...(alt && { alt }) };
}

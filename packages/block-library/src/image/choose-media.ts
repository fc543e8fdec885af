import { mediumOf } from '@veltrane/block-editor/uploads';
import type { PickedMedia } from '@veltrane/host';
import { LINK_DESTINATION_ATTACHMENT, LINK_DESTINATION_MEDIA } from './link';
import type { ImageAttributes } from './schema';

const FOLLOWS_MEDIA: readonly unknown[] = [LINK_DESTINATION_MEDIA, LINK_DESTINATION_ATTACHMENT];

/**
 * What changes in a block once another picture is put in its place, or the same one again. A link of the writer's
 * own has nothing to do with the picture, and the words below it stay until there are others.
 */
export function chooseMedia(
	media: PickedMedia,
	block: ImageAttributes,
	defaultSize: string,
): Partial<ImageAttributes> {
	const { alt, caption, id, link, url } = media;
	const { onSite } = mediumOf(media);
	// The size that was chosen for it stays.
	const isSame = onSite !== undefined && onSite === mediumOf(block).onSite;
	const { linkDestination } = block;
	return {
		id,
		alt,
		...(caption && { caption }),
		...(FOLLOWS_MEDIA.includes(linkDestination) && {
			href: linkDestination === LINK_DESTINATION_MEDIA ? url : link,
		}),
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

import { isOnPhone } from '@veltrane/block-editor/uploads';
import type { PickedMedia } from '@veltrane/host';
import { LINK_DESTINATION_ATTACHMENT, LINK_DESTINATION_MEDIA } from './link';
import type { ImageAttributes } from './index';

const FOLLOWS_MEDIA: readonly unknown[] = [LINK_DESTINATION_MEDIA, LINK_DESTINATION_ATTACHMENT];

/** What a block holds of a picture once another one is put in its place, or the same one again. */
export function chooseMedia(
	{ alt, caption, id, link, url }: PickedMedia,
	block: ImageAttributes,
	defaultSize: string,
): Partial<ImageAttributes> {
	// The size that was chosen for it stays. A file of the phone may be called by the number of another picture.
	const isSame = id === block.id && !isOnPhone(url) && !isOnPhone(block.url);
	const links: Readonly<Record<string, string | undefined>> = {
		[LINK_DESTINATION_MEDIA]: url,
		[LINK_DESTINATION_ATTACHMENT]: link,
	};
	return {
		// The host's own name for a file stands here until the site has given it a number.
		id,
		alt,
		caption,
		href: links[block.linkDestination ?? ''],
		...(isSame
			? { url: block.url }
			: { url, width: undefined, height: undefined, sizeSlug: defaultSize }),
	};
}

/** The same for what the host's editor made of the block's picture: what the user wrote about it stays. */
export function chooseEdited(
	media: PickedMedia,
	block: ImageAttributes,
	defaultSize: string,
): Partial<ImageAttributes> {
	const { alt, caption, href, ...changes } = chooseMedia(media, block, defaultSize);
	return {
		...changes,
		...(alt && { alt }),
		...(caption && { caption }),
		// Any other link has nothing to do with the file.
		...(FOLLOWS_MEDIA.includes(block.linkDestination) && { href }),
	};
}

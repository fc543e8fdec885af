import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { areSameMedium, mediumOf } from '@veltrane/block-editor/uploads';
import type { Registry } from '@veltrane/data';
import type { SiteId } from '@veltrane/host';
import { followMedia } from '../image/choose-media';
import { completeLink } from '../image/complete';
import { LINK_DESTINATION_ATTACHMENT } from '../image/link';
import { type MediaRecord, getSizeURL } from '../media/sizes';
import type { MediaTextAttributes } from './index';

type Media = Omit<MediaRecord, 'caption'> & { type?: string };

interface Row {
	attributes: MediaTextAttributes;
	clientId: string;
	setAttributes: (attributes: Partial<MediaTextAttributes>) => void;
}

/** Returns the changes to the block when the user replaces or removes its media. */
export function getMediaAttributes(
	media: Media,
	row: MediaTextAttributes,
): Partial<MediaTextAttributes> {
	// The host's image editor may return a picture without a type.
	const isVideo = media.type !== undefined && media.type !== 'image';
	return {
		mediaAlt: media.alt || (areSameMedium(media, row) ? row.mediaAlt : ''),
		mediaId: media.id,
		mediaType: isVideo ? 'video' : 'image',
		mediaUrl: (!isVideo && getSizeURL(media, 'large')) || media.url,
		...followMedia(media, { ...row, url: row.mediaUrl }),
		...(row.mediaLink && { mediaLink: media.link }),
		useFeaturedImage: false,
		imageFill: undefined,
		focalPoint: undefined,
	};
}

/**
 * If the picture links to its attachment page, requests the page's address from the site. The end of an
 * upload doesn't contain the address, and neither do the media of some hosts.
 */
export async function completeRow(registry: Registry, clientId: string, id: SiteId): Promise<void> {
	const row = registry.select(blockEditorStore).getBlockAttributes(clientId);
	if (row?.linkDestination === LINK_DESTINATION_ATTACHMENT && !row.href) {
		await completeLink(registry, clientId, id, undefined);
	}
}

export function chooseMedia(registry: Registry, row: Row, media: Media): void {
	row.setAttributes(getMediaAttributes(media, row.attributes));
	const { onSite } = mediumOf(media);
	if (onSite) {
		void completeRow(registry, row.clientId, onSite);
	}
}

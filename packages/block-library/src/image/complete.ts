import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { oweAnswer } from '@veltrane/block-editor/uploads';
import type { Registry } from '@veltrane/data';
import type { SiteId } from '@veltrane/host';
import { hasQueryArg } from '@veltrane/url';
import { getHrefAndDestination, inheritFromGallery } from '../gallery/pictures';
import type { GalleryAttributes } from '../gallery/schema';
import { fetchRecord } from '../media/records';
import type { MediaRecord } from '../media/sizes';
import { LINK_DESTINATION_ATTACHMENT } from './link';
import { getImageSourceUrl } from './size';
import type { ImageAttributes } from './schema';

type Attributes = Partial<ImageAttributes>;

/**
 * Returns the change that sets the address of a picture's link, or nothing if the address is already right.
 * The address is missing, or still `given`, the picture's former address, if the type of the link was chosen
 * before the site sent the picture's record.
 */
function getLink(image: Attributes, record: MediaRecord, given: string | undefined) {
	const { href } = getHrefAndDestination(record, image.linkDestination);
	const isLacking = !image.href || image.href === given;
	return isLacking && href && href !== image.href ? { href } : undefined;
}

function getSizeAndLink(image: Attributes, record: MediaRecord, given: string) {
	const isUnsized = image.url === given && image.sizeSlug && !hasQueryArg(given, 'w');
	const url = isUnsized && (getImageSourceUrl(record, image.sizeSlug) ?? record.source_url);
	const link = getLink(image, record, given);
	return url && url !== given ? { url, ...link } : link;
}

/** Sets the address of a picture's link when the site has sent the picture's record. */
export const completeLink = (
	registry: Registry,
	clientId: string,
	id: SiteId,
	url: string | undefined,
): Promise<void> =>
	oweAnswer<Attributes>(registry, clientId, id, async () => {
		const record = await fetchRecord(registry, id);
		return record && ((image) => getLink(image, record, url));
	});

/**
 * Sets the size and the link of a picture that is new on the site, or in its gallery, when the site has sent
 * the picture's record.
 */
export async function completeImage(
	registry: Registry,
	clientId: string,
	id: SiteId,
): Promise<void> {
	const { getBlock, getBlockRootClientId } = registry.select(blockEditorStore);
	const galleryOf = (imageId: string) => {
		const root = getBlock(getBlockRootClientId(imageId) ?? '');
		return root?.name === 'core/gallery' ? (root.attributes as GalleryAttributes) : undefined;
	};
	const image: Attributes = getBlock(clientId)?.attributes ?? {};
	const given = image.url;
	const isLinked = image.linkDestination === LINK_DESTINATION_ATTACHMENT;
	if (!given || !(image.sizeSlug || isLinked || galleryOf(clientId))) {
		return;
	}
	await oweAnswer<Attributes>(registry, clientId, id, async () => {
		const record = await fetchRecord(registry, id);
		return (
			record &&
			((shown, imageId) => {
				// The picture may have been moved to another gallery since the request.
				const gallery = galleryOf(imageId);
				const inherited = gallery && inheritFromGallery(gallery, shown, record);
				return inherited ?? getSizeAndLink(shown, record, given);
			})
		);
	});
}

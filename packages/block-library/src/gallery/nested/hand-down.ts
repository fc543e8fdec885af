import { store as blockEditorStore } from '@veltrane/block-editor';
import { deriveAttributes, isOnPhone, whenUploaded } from '@veltrane/block-editor/uploads';
import type { Block } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import type { MediaUploadPayload } from '@veltrane/host';
import { useEffect, useRef } from 'react';
import type { ImageAttributes } from '../../image';
import { LINK_DESTINATION_NONE } from '../../image/link';
import { hasText } from '../../media/markup';
import { type MediaRecord, getSizeURL } from '../../media/sizes';
import { getHrefAndDestination } from '../pictures';
import type { GalleryAttributes } from '../schema';
import { type Records, fetchRecords } from '../use-records';

/**
 * What image blocks still lack until their records arrive, by client id. A fresh upload stands there under the
 * site's id, which no older picture has: a post that was typed as text is made of new blocks afterwards.
 */
const owed = new Map<string | number | undefined, 'settings' | 'link'>();

/** Which of a gallery's pictures the site can be asked about, and whether more are on their way to it. */
export function surveyPictures(blocks: readonly Block[]) {
	const images = blocks.map(({ attributes }) => attributes);
	return {
		idsOnSite: images.flatMap(({ id, url }) => (id && !isOnPhone(url) ? [id] : [])).join(),
		isUploading: images.some(({ url }) => isOnPhone(url)),
	};
}

/** What a new picture takes from its gallery and its record; what it has of its own stays. */
function galleryImageAttributes(
	image: ImageAttributes,
	record: MediaRecord,
	{ linkTarget, linkTo, sizeSlug }: GalleryAttributes,
) {
	return {
		url: getSizeURL(record, sizeSlug) ?? record.url ?? record.source_url ?? image.url,
		...getHrefAndDestination(record, image.linkDestination || linkTo),
		...(!image.linkTarget && !image.rel && linkTarget && { linkTarget: '_blank' }),
		sizeSlug,
		caption: hasText(image.caption) ? image.caption : (record.caption?.raw ?? undefined),
		alt: image.alt || record.alt_text || '',
		align: undefined,
	};
}

/** The address of a link that was chosen without it. Undo may have taken the choice back since. */
const completeLink = ({ linkDestination }: ImageAttributes, record: MediaRecord) =>
	linkDestination && linkDestination !== LINK_DESTINATION_NONE
		? getHrefAndDestination(record, linkDestination)
		: {};

function handDown(registry: Registry, galleryId: string, records: Records): void {
	const { getBlockAttributes, getBlocks } = registry.select(blockEditorStore);
	registry.batch(() => {
		for (const { attributes, clientId } of getBlocks(galleryId)) {
			const image = attributes as ImageAttributes;
			const debt = owed.get(image.id) ?? owed.get(clientId);
			const record = debt && !isOnPhone(image.url) && records.get(image.id);
			if (record) {
				const gallery = getBlockAttributes(galleryId) as GalleryAttributes;
				const changes =
					debt === 'settings'
						? galleryImageAttributes(image, record, gallery)
						: completeLink(image, record);
				owed.delete(image.id);
				owed.delete(clientId);
				deriveAttributes(registry, clientId, changes, { isNews: true });
			}
		}
	});
}

/** Asks the site once no picture is on its way any more, whether or not the gallery is drawn by its answer. */
async function handDownWhenKnown(registry: Registry, galleryId: string): Promise<void> {
	const blocks = registry.select(blockEditorStore).getBlocks(galleryId);
	const { idsOnSite, isUploading } = surveyPictures(blocks);
	if (!isUploading) {
		handDown(registry, galleryId, await fetchRecords(registry, idsOnSite));
	}
}

/** Notes that a picture's link was chosen before its record was there. */
export function oweLink(clientId: string): void {
	owed.set(clientId, owed.get(clientId) ?? 'link');
}

function oweSettings(registry: Registry, galleryId: string, { attributes, clientId }: Block): void {
	const { id, url } = attributes as ImageAttributes;
	owed.set(clientId, 'settings');
	if (id && isOnPhone(url)) {
		const ask = ({ mediaServerId }: MediaUploadPayload) => {
			owed.set(mediaServerId, 'settings');
			void handDownWhenKnown(registry, galleryId);
		};
		whenUploaded(id, url, ask, { isRepeated: true });
	}
}

/** Gives pictures that are added to a gallery its settings, as soon as the site has told of them. */
export function useHandDown(clientId: string, records: Records, idsOnSite: string): void {
	const registry = useRegistry();
	const order = useSelect((select) => select(blockEditorStore).getBlockOrder(clientId), [clientId]);
	const seen = useRef<Set<string>>(undefined);
	const lastOrder = useRef(order);
	useEffect(() => {
		const known = (seen.current ??= new Set(order));
		const before = new Set(lastOrder.current);
		lastOrder.current = order;
		// Redo brings a picture back as it was added, without what was handed down to it.
		const isNew = (image: Block) =>
			!known.has(image.clientId) || (!before.has(image.clientId) && !image.attributes.sizeSlug);
		const added = registry
			.select(blockEditorStore)
			.getBlocks(clientId)
			.filter((image) => isNew(image) && image.originalContent === undefined);
		for (const image of added) {
			known.add(image.clientId);
			oweSettings(registry, clientId, image);
		}
		handDown(registry, clientId, records);
		if (added.length > 0) {
			void handDownWhenKnown(registry, clientId);
		}
	}, [clientId, idsOnSite, order, records, registry]);
}

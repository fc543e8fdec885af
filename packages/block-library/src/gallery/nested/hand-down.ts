import { store as blockEditorStore } from '@veltrane/block-editor';
import { expectAnswer, isOnPhone, whenUploaded } from '@veltrane/block-editor/uploads';
import type { Block } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { useEffect } from 'react';
import type { ImageAttributes } from '../../image/schema';
import { hasText } from '../../media/markup';
import { type MediaRecord, getSizeURL } from '../../media/sizes';
import { NESTED_LINKS, getHrefAndDestination, nameLink } from '../pictures';
import type { GalleryAttributes } from '../schema';
import { type Records, fetchRecords } from '../use-records';

type Debt = 'settings' | 'link';

/** What image blocks still lack until the site has told of their pictures, by client id. */
const owed = new Map<string, Debt>();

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
	const link = image.linkDestination || linkTo;
	return {
		url: getSizeURL(record, sizeSlug) ?? record.url ?? record.source_url ?? image.url,
		linkDestination: nameLink(link, NESTED_LINKS),
		...getHrefAndDestination(record, link),
		...(!image.linkTarget && !image.rel && linkTarget && { linkTarget: '_blank' }),
		sizeSlug,
		caption: hasText(image.caption) ? image.caption : (record.caption?.raw ?? undefined),
		alt: image.alt || record.alt_text || '',
		align: undefined,
	};
}

/** The address of a link that was chosen without it: until then a picture leads nowhere, or to what it showed. */
function completeLink(
	{ href, linkDestination }: ImageAttributes,
	record: MediaRecord,
	shownUrl: string | undefined,
) {
	const link = getHrefAndDestination(record, linkDestination);
	const isLacking = !href || href === shownUrl;
	return isLacking && link.href && link.href !== href ? link : undefined;
}

/** What tells a picture that lacks the settings of its gallery from the same one with them. */
const LACKING = ['align', 'sizeSlug', 'url'] as const;

function handDown(registry: Registry, galleryId: string, records: Records): void {
	const { getBlockAttributes, getBlockRootClientId, getBlocks } = registry.select(blockEditorStore);
	registry.batch(() => {
		for (const { attributes, clientId } of getBlocks(galleryId)) {
			const image = attributes as ImageAttributes;
			const debt = owed.get(clientId);
			const record = debt && !isOnPhone(image.url) && records.get(image.id);
			if (record) {
				owed.delete(clientId);
				const heed = expectAnswer<ImageAttributes>(registry, clientId, image.id!);
				heed((shown, imageId) => {
					if (getBlockRootClientId(imageId) !== galleryId) {
						return undefined;
					}
					const gallery = getBlockAttributes(galleryId) as GalleryAttributes;
					return debt === 'settings' && LACKING.every((key) => shown[key] === image[key])
						? galleryImageAttributes(shown, record, gallery)
						: completeLink(shown, record, image.url);
				});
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

/** Notes what a picture of a gallery is to get once the site knows it. */
export function owe(registry: Registry, clientId: string, debt: Debt): void {
	const { getBlock, getBlockAttributes, getBlockName, getBlockRootClientId } =
		registry.select(blockEditorStore);
	const note = (imageId: string) => owed.set(imageId, owed.get(imageId) ?? debt);
	const galleryOf = (imageId: string) => getBlockRootClientId(imageId) ?? '';
	const kind = getBlockName(galleryOf(clientId));
	for (const other of owed.keys()) {
		if (!getBlock(other)) {
			owed.delete(other);
		}
	}
	note(clientId);
	const { id, url } = getBlockAttributes(clientId) as ImageAttributes;
	if (!id || !isOnPhone(url)) {
		return;
	}
	whenUploaded(
		id,
		url,
		(_end, _registry, imageIds) => {
			// It may have been moved, and a post that was typed as text is made of new blocks.
			const inGalleries = imageIds.filter((one) => getBlockName(galleryOf(one)) === kind);
			inGalleries.forEach(note);
			new Set(inGalleries.map(galleryOf)).forEach((one) => void handDownWhenKnown(registry, one));
		},
		{ isRepeated: true },
	);
}

/**
 * Whether a block was made since the post was opened and has no settings of a gallery: then it has no kind of
 * link yet, or still its place beside a text. Redo brings a picture back as it was added, too.
 */
const isNew = ({ attributes: { align, linkDestination }, originalContent }: Block): boolean =>
	originalContent === undefined && (Boolean(align) || !linkDestination);

/** Gives pictures that are added to a gallery its settings, as soon as the site has told of them. */
export function useHandDown(clientId: string, records: Records, idsOnSite: string): void {
	const registry = useRegistry();
	const order = useSelect((select) => select(blockEditorStore).getBlockOrder(clientId), [clientId]);
	useEffect(() => {
		const added = registry
			.select(blockEditorStore)
			.getBlocks(clientId)
			.filter((image) => isNew(image) && owed.get(image.clientId) !== 'settings');
		for (const image of added) {
			owe(registry, image.clientId, 'settings');
		}
		handDown(registry, clientId, records);
		if (added.length > 0) {
			void handDownWhenKnown(registry, clientId);
		}
	}, [clientId, idsOnSite, order, records, registry]);
}

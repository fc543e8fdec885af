import { store as blockEditorStore } from '@veltrane/block-editor';
import { deriveAttributes, isOnPhone } from '@veltrane/block-editor/uploads';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { useEffect, useRef } from 'react';
import type { ImageAttributes } from '../../image';
import { hasText } from '../../media/markup';
import { type MediaRecord, getSizeURL } from '../../media/sizes';
import { getHrefAndDestination } from '../pictures';
import type { GalleryAttributes } from '../schema';
import type { Records } from '../use-records';

/** What image blocks still lack until their records arrive. Their gallery may be out of sight by then. */
export const owed = new Map<string, 'settings' | 'link'>();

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
		caption: hasText(image.caption) ? image.caption : record.caption?.raw,
		alt: image.alt || record.alt_text || '',
		align: undefined,
	};
}

/** Gives pictures that are added to a gallery its settings, as soon as the site has told of them. */
export function useHandDown(clientId: string, records: Records, idsOnSite: string): void {
	const registry = useRegistry();
	const order = useSelect((select) => select(blockEditorStore).getBlockOrder(clientId), [clientId]);
	const seen = useRef<Set<string>>(undefined);
	useEffect(() => {
		const { getBlockAttributes, getBlocks } = registry.select(blockEditorStore);
		const known = (seen.current ??= new Set(order));
		registry.batch(() => {
			for (const { attributes, clientId: imageId, originalContent } of getBlocks(clientId)) {
				if (!known.has(imageId) && originalContent === undefined) {
					owed.set(imageId, 'settings');
				}
				known.add(imageId);
				const image = attributes as ImageAttributes;
				const record = owed.has(imageId) && !isOnPhone(image.url) && records.get(image.id);
				if (record) {
					const changes =
						owed.get(imageId) === 'settings'
							? galleryImageAttributes(
									image,
									record,
									getBlockAttributes(clientId) as GalleryAttributes,
								)
							: getHrefAndDestination(record, image.linkDestination);
					owed.delete(imageId);
					deriveAttributes(registry, imageId, changes, { isNews: true });
				}
			}
		});
	}, [clientId, idsOnSite, order, records, registry]);
}

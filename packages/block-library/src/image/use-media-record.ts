import { mediumOf } from '@veltrane/block-editor/uploads';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { hasQueryArg } from '@veltrane/url';
import type { ImageRecord } from './size';
import type { ImageAttributes } from './schema';

/**
 * Returns the site's record of a picture, or null. If the picture's address contains a width, or if it is in
 * a gallery, the record is requested only when the picture is selected. A gallery requests the records of all
 * its pictures at once.
 */
export function useMediaRecord(
	attributes: ImageAttributes,
	{ isSelected, isInGallery }: { isSelected: boolean; isInGallery: boolean },
): ImageRecord | null {
	const { url } = attributes;
	const isAsked = url && (isSelected || !(isInGallery || hasQueryArg(url, 'w')));
	const id = isAsked ? mediumOf(attributes).onSite : undefined;
	return useSelect(
		(select) => (id ? ((select(coreStore).getMedia(id) as ImageRecord | undefined) ?? null) : null),
		[id],
	);
}

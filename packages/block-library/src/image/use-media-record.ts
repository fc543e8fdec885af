import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { hasQueryArg, isOnPhone } from '@veltrane/url';
import type { ImageRecord } from './size';
import type { ImageAttributes } from './schema';

/**
 * What the site knows of a picture of its own. One in a width of its own is asked for when it is selected, and
 * so is one in a gallery, which asks for all of them at once.
 */
export function useMediaRecord(
	{ id, url }: ImageAttributes,
	{ isSelected, isInGallery }: { isSelected: boolean; isInGallery: boolean },
): ImageRecord | null {
	const isAsked =
		Boolean(id && url) &&
		!isOnPhone(url) &&
		(isSelected || !(isInGallery || hasQueryArg(url!, 'w')));
	return useSelect(
		(select) =>
			isAsked ? ((select(coreStore).getMedia(id) as ImageRecord | undefined) ?? null) : null,
		[id, isAsked],
	);
}

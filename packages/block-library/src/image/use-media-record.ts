import { mediumOf } from '@veltrane/block-editor/uploads';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { hasQueryArg } from '@veltrane/url';
import type { ImageRecord } from './size';
import type { ImageAttributes } from './schema';

/**
 * What the site knows of a picture of its own. One in a width of its own is asked for when it is selected, and
 * so is one in a gallery, which asks for all of them at once.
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

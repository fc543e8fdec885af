import { useDerivedAttributes } from '@veltrane/block-editor';
import { mediumOf, owe } from '@veltrane/block-editor/uploads';
import { WIDE_ALIGNMENTS } from '@veltrane/components';
import type { Select } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { setFeaturedImage } from '@veltrane/host';
import { useEffect, useRef } from 'react';
import type { ImageAttributes } from './schema';

export const isWide = (align: string | undefined): boolean =>
	align !== undefined && align in WIDE_ALIGNMENTS.alignments;

/** Removes the size and the aspect ratio of a picture when it gets a wide alignment. */
export function useWideShape(clientId: string, { align }: ImageAttributes): void {
	const derive = useDerivedAttributes(clientId);
	const shown = useRef(align);
	useEffect(() => {
		if (align !== shown.current && isWide(align)) {
			derive({ width: undefined, height: undefined, aspectRatio: undefined, scale: undefined });
		}
		shown.current = align;
	}, [align, derive]);
}

export const getFeaturedId = (select: Select): number | undefined =>
	select('core/editor')?.getEditedPostAttribute('featured_media');

/**
 * Tells the host when the user has replaced the post's featured image. If the new picture comes from the
 * phone, this waits until it has been uploaded.
 */
export function useFeaturedReplacement(
	attributes: ImageAttributes,
	featuredId: number | undefined,
): void {
	const { select } = useRegistry();
	const { onSite, file } = mediumOf(attributes);
	const { id, url } = file ?? {};
	/**
	 * The last picture from the site that the block has shown. A file of the phone doesn't count until it is
	 * uploaded.
	 */
	const shown = useRef(onSite);
	useEffect(() => {
		const isReplaced = featuredId && featuredId === shown.current && onSite !== shown.current;
		if (isReplaced && onSite) {
			setFeaturedImage(onSite);
		} else if (isReplaced && id) {
			owe({
				when: 'uploaded',
				file: { id, url: url! },
				isOfPost: () => getFeaturedId(select) === featuredId,
				// This function may be called after the block was unmounted. It may also be called more than
				// once, because each new thumbnail registers it again.
				pay({ mediaServerId }) {
					const next = mediumOf({ id: mediaServerId }).onSite;
					if (!next || next === shown.current) return;
					shown.current = next;
					setFeaturedImage(next);
				},
			});
		}
		if (!url) shown.current = onSite;
	}, [featuredId, id, onSite, select, url]);
}

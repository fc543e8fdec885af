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

/** A picture that becomes as wide as the post has no shape of its own any more. */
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

/** Tells the host when the picture of the post was replaced, once the site has the new one. */
export function useFeaturedReplacement(
	attributes: ImageAttributes,
	featuredId: number | undefined,
): void {
	const { select } = useRegistry();
	const { onSite, file } = mediumOf(attributes);
	const { id, url } = file ?? {};
	/** What the block showed last of the site: a file of the phone has yet to take its place. */
	const shown = useRef(onSite);
	useEffect(() => {
		const isReplaced = featuredId && featuredId === shown.current && onSite !== shown.current;
		if (isReplaced && onSite) {
			setFeaturedImage(onSite);
		} else if (isReplaced && id) {
			owe({
				when: 'uploaded',
				file: { id, url: url! },
				isDue: () => getFeaturedId(select) === featuredId,
				// Its view may be gone by then, and each thumbnail owes it anew.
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

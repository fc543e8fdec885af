import { useDerivedAttributes } from '@veltrane/block-editor';
import { owe } from '@veltrane/block-editor/uploads';
import { WIDE_ALIGNMENTS } from '@veltrane/components';
import { readMediaId, setFeaturedImage } from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';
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

/** Tells the host when the picture of the post was replaced, once the site has the new one. */
export function useFeaturedReplacement(
	{ id, url }: ImageAttributes,
	featuredId: number | undefined,
): void {
	const shownId = useRef(id);
	useEffect(() => {
		const isReplaced = id !== shownId.current && featuredId && featuredId === shownId.current;
		shownId.current = id;
		if (!id || !isReplaced) {
			return;
		}
		if (isOnPhone(url)) {
			owe({
				when: 'uploaded',
				file: { id: readMediaId(id), url },
				pay: ({ mediaServerId }) => mediaServerId && setFeaturedImage(mediaServerId),
			});
		} else {
			setFeaturedImage(id);
		}
	}, [featuredId, id, url]);
}

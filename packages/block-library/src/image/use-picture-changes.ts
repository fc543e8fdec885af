import { useDerivedAttributes } from '@veltrane/block-editor';
import { WIDE_ALIGNMENTS } from '@veltrane/components';
import { setFeaturedImage } from '@veltrane/host';
import { hasQueryArg } from '@veltrane/url';
import { useEffect, useRef } from 'react';
import { type ImageRecord, getImageSourceUrl } from './size';
import type { ImageAttributes } from './index';

/** Shows a picture that came while the block is shown in the size that was chosen for it. */
export function useChosenSize(
	clientId: string,
	{ id, sizeSlug, url }: ImageAttributes,
	image: ImageRecord | null,
): void {
	const derive = useDerivedAttributes(clientId);
	// A picture that the post came with stays as it was written.
	const settledId = useRef(id);
	useEffect(() => {
		if (!image || id === settledId.current) {
			return;
		}
		settledId.current = id;
		const source = getImageSourceUrl(image, sizeSlug) ?? image.source_url;
		if (sizeSlug && source && !hasQueryArg(url ?? '', 'w')) {
			derive({ url: source }, { isNews: true });
		}
	}, [derive, id, image, sizeSlug, url]);
}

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
	id: number | undefined,
	featuredId: number | undefined,
	isReady: boolean,
): void {
	const shownId = useRef(id);
	const isReplaced = useRef(false);
	useEffect(() => {
		if (id && id !== shownId.current && featuredId && featuredId === shownId.current) {
			isReplaced.current = true;
		}
		shownId.current = id;
		if (id && isReplaced.current && isReady) {
			isReplaced.current = false;
			setFeaturedImage(id);
		}
	}, [featuredId, id, isReady]);
}

import { store as blockEditorStore, useDerivedAttributes } from '@veltrane/block-editor';
import { deriveAttributes, isOnPhone, whenUploaded } from '@veltrane/block-editor/uploads';
import { WIDE_ALIGNMENTS } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { type MediaId, setFeaturedImage } from '@veltrane/host';
import { hasQueryArg } from '@veltrane/url';
import { useEffect, useRef } from 'react';
import { type ImageRecord, getImageSourceUrl } from './size';
import type { ImageAttributes } from './index';

const readPicture = (registry: Registry, clientId: string) =>
	(registry.select(blockEditorStore).getBlockAttributes(clientId) ??
		{}) as Partial<ImageAttributes>;

async function showInChosenSize(registry: Registry, clientId: string, id?: MediaId): Promise<void> {
	const image = (await registry
		.resolveSelect(coreStore)
		.getMedia(id)
		.catch(() => {})) as ImageRecord | undefined;
	const { id: shownId, sizeSlug, url } = readPicture(registry, clientId);
	const source = getImageSourceUrl(image, sizeSlug) ?? image?.source_url;
	if (shownId === id && sizeSlug && source && !hasQueryArg(url ?? '', 'w')) {
		deriveAttributes(registry, clientId, { url: source }, { isNews: true });
	}
}

/** Gives a new picture the size that was chosen for it once the site has it, be its view there or not. */
export function useChosenSize(clientId: string, { id, sizeSlug, url }: ImageAttributes): void {
	const registry = useRegistry();
	// A picture that the post came with stays as it was written.
	const settledId = useRef(id);
	const follow = useEvent(() => {
		const isNew = id !== settledId.current;
		settledId.current = id;
		if (!id || !sizeSlug) {
			return;
		}
		const show = (idOnSite?: MediaId) => void showInChosenSize(registry, clientId, idOnSite);
		if (isOnPhone(url)) {
			whenUploaded(id, url, ({ mediaServerId }) => show(mediaServerId), { isRepeated: true });
		} else if (isNew) {
			show(id);
		}
	});
	useEffect(follow, [follow, id]);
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
			whenUploaded(
				id,
				url,
				({ mediaServerId }) => mediaServerId && setFeaturedImage(mediaServerId),
			);
		} else {
			setFeaturedImage(id);
		}
	}, [featuredId, id, url]);
}

import { type BlockEditProps, useDerivedAttributes } from '@veltrane/block-editor';
import { useEvent } from '@veltrane/compose';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { getAuthority } from '@veltrane/url';
import { useEffect, useRef } from 'react';
import type { EmbedAttributes } from './index';
import {
	type EmbedPreview,
	getMergedAttributesWithPreview,
	isValidPreview,
} from './preview-record';
import { getEmbedInfoByProvider, getUpgrade } from './providers';

interface PreviewStatus {
	preview?: EmbedPreview;
	fetching: boolean;
	cannotEmbed: boolean;
}

const NO_ADDRESS: PreviewStatus = { fetching: false, cannotEmbed: false };

/** Returns the preview of an address. It is requested once for all blocks with that address. */
export const usePreview = (url: string | undefined): PreviewStatus =>
	useSelect(
		(select) => {
			if (!url) {
				return NO_ADDRESS;
			}
			const { getEmbedPreview, hasFinishedResolution, isPreviewEmbedFallback } = select(coreStore);
			const stored = getEmbedPreview(url) as EmbedPreview | false | undefined;
			const preview = isValidPreview(stored) ? stored : undefined;
			return {
				preview,
				fetching: !hasFinishedResolution('getEmbedPreview', [url]),
				cannotEmbed: !preview || isPreviewEmbedFallback(url),
			};
		},
		[url],
	);

/**
 * Returns another spelling of an address that can't be embedded, or the same address if there is none left to
 * try.
 */
function respell(url: string, preview: EmbedPreview | undefined): string {
	if (getAuthority(url) === 'x.com') {
		return url.replace('x.com', 'twitter.com');
	}
	return preview?.html ? url.replace(/\/$/, '') : url;
}

/**
 * Returns the attributes that differ. An empty text and a missing value count as equal, so that nothing is
 * written for that alone.
 */
const pickChanges = (attributes: EmbedAttributes, next: EmbedAttributes) =>
	Object.entries(next).filter(
		([name, value]) => (value || '') !== (attributes[name as keyof EmbedAttributes] || ''),
	);

/**
 * Updates a block when the preview of its address arrives. If the address can't be embedded, another spelling
 * of the address is tried. Otherwise the block gets its type, its provider and its aspect ratio from the
 * preview. The block isn't replaced, so the caret stays where it is.
 */
export function useFollowPreview(
	{ attributes, clientId, onReplace }: BlockEditProps<EmbedAttributes>,
	{ preview, fetching, cannotEmbed }: PreviewStatus,
	{ name, isEnteringURL }: { name: string; isEnteringURL: boolean },
): void {
	const { className, providerNameSlug, type, url } = attributes;
	const write = useDerivedAttributes(clientId);

	/** The address that the user has entered, and the last spelling that was tried instead. */
	const tried = useRef<{ given: string; spelling: string }>(undefined);
	useEffect(() => {
		if (!url || !cannotEmbed || fetching || tried.current?.given === url) return;
		const given = tried.current?.spelling === url ? tried.current.given : url;
		const spelling = respell(url, preview);
		if (spelling !== url) {
			tried.current = { given, spelling };
			write({ url: spelling });
		} else if (given !== url) {
			// The user's address is restored, because the site's failure may be temporary.
			write({ url: given });
		}
	}, [cannotEmbed, fetching, preview, url, write]);

	const takePreview = useEvent(() => {
		const merge = (own: EmbedAttributes) =>
			getMergedAttributesWithPreview(own, preview, name, own.responsive);
		const upgrade = onReplace && getUpgrade({ ...attributes, type: merge(attributes).type });
		const next = merge({ ...attributes, ...upgrade });
		const former = getEmbedInfoByProvider(providerNameSlug)?.attributes;
		// If the block wasn't previewable because of its former provider, it becomes previewable.
		const isFreed = next.providerNameSlug !== providerNameSlug && former?.previewable === false;
		const previewable = upgrade?.previewable ?? (isFreed || attributes.previewable);
		const changes = pickChanges(attributes, { ...next, previewable });
		if (changes.length > 0) {
			write(Object.fromEntries(changes));
		}
	});
	useEffect(() => {
		if (preview && !isEnteringURL) {
			takePreview();
		}
		// Undo may restore the attributes from before the preview arrived. The dependencies make the block
		// take them from the preview again.
	}, [className, isEnteringURL, preview, providerNameSlug, takePreview, type]);
}

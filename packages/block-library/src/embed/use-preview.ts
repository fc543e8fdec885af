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

/** The preview of an address, which is fetched once for all blocks that have it. */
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

/** Another spelling of an address that can't be embedded, or the same when there is none left to try. */
function respell(url: string, preview: EmbedPreview | undefined): string {
	if (getAuthority(url) === 'x.com') {
		return url.replace('x.com', 'twitter.com');
	}
	return preview?.html ? url.replace(/\/$/, '') : url;
}

/** An empty text and none are the same here: nothing is written for that alone. */
const pickChanges = (attributes: EmbedAttributes, next: EmbedAttributes) =>
	Object.entries(next).filter(
		([name, value]) => (value || '') !== (attributes[name as keyof EmbedAttributes] || ''),
	);

/**
 * Lets a block follow the answer for its address: one that failed is tried in another spelling, and one that
 * has a preview learns its kind, its provider and its shape. The block stays the same one, with its caret.
 */
export function useFollowPreview(
	{ attributes, clientId, onReplace }: BlockEditProps<EmbedAttributes>,
	{ preview, fetching, cannotEmbed }: PreviewStatus,
	{ name, isEnteringURL }: { name: string; isEnteringURL: boolean },
): void {
	const { className, providerNameSlug, type, url } = attributes;
	const write = useDerivedAttributes(clientId);

	/** The address as it was given, and the latest spelling that was tried in its place. */
	const tried = useRef<{ given: string; spelling: string }>(undefined);
	useEffect(() => {
		if (!url || !cannotEmbed || fetching || tried.current?.given === url) return;
		const given = tried.current?.spelling === url ? tried.current.given : url;
		const spelling = respell(url, preview);
		if (spelling !== url) {
			tried.current = { given, spelling };
			write({ url: spelling });
		} else if (given !== url) {
			// The fault may lie with the site, and pass.
			write({ url: given });
		}
	}, [cannotEmbed, fetching, preview, url, write]);

	const takePreview = useEvent(() => {
		const merge = (own: EmbedAttributes) =>
			getMergedAttributesWithPreview(own, preview, name, own.responsive);
		const upgrade = onReplace && getUpgrade({ ...attributes, type: merge(attributes).type });
		const next = merge({ ...attributes, ...upgrade });
		const former = getEmbedInfoByProvider(providerNameSlug)?.attributes;
		// What the former provider couldn't do says nothing about this one.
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
		// Undo may lead back to before a late answer: what the block has forgotten by it, it learns again.
	}, [className, isEnteringURL, preview, providerNameSlug, takePreview, type]);
}

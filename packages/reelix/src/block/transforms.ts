import { createBlobURL } from '@veltrane/block-editor/blob-url';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	type Block,
	type BlockAttributeValues,
	type BlockTransforms,
	createBlock,
} from '@veltrane/blocks';
import { select } from '@veltrane/data';
import type { HtmlElement } from '@veltrane/html';
import { filterVideoFiles, isVideoFile } from '../address/files';
import { isReelixUrl, pickGUIDFromUrl } from '../address/guid';
import { buildReelixURL, pickVideoBlockAttributesFromUrl } from '../address/player-url';
import { DEFAULT_EMBED_BLOCK, removeAspectRatioClasses } from '../embed';
import { type ReelixAttributes, metadata } from './metadata';

const createVideo = (attributes: BlockAttributeValues): Block =>
	createBlock(metadata.name as string, attributes);

const getEmbeddedGuid = ({ providerNameSlug, url }: BlockAttributeValues) =>
	providerNameSlug === 'reelix' ? pickGUIDFromUrl(url) : null;

function fromEmbed(embed: BlockAttributeValues): Block {
	const guid = getEmbeddedGuid(embed);
	if (!guid) {
		return createBlock(DEFAULT_EMBED_BLOCK, embed);
	}
	return createVideo({
		guid,
		src: embed.url,
		align: embed.align,
		caption: String(embed.caption ?? '') || undefined,
		className: removeAspectRatioClasses(embed.className) || undefined,
	});
}

function toEmbed({ align, caption, className, guid, src }: ReelixAttributes): Block {
	const url = buildReelixURL(guid).url ?? (/^https?:/i.test(src ?? '') ? src : undefined);
	const embed = {
		allowResponsive: true,
		providerNameSlug: 'reelix',
		responsive: true,
		type: 'video',
	};
	return createBlock(DEFAULT_EMBED_BLOCK, {
		...(url && { ...embed, url }),
		align,
		caption,
		className,
	});
}

/**
 * Whether the element is a paragraph that consists of a link to a video with a GUID. Other links are left to
 * embeds and paragraphs, which keep all of their text.
 */
function isVideoLink({ nodeName, textContent }: HtmlElement): boolean {
	const text = nodeName === 'P' ? textContent.trim() : '';
	return (
		isReelixUrl(text) &&
		!/\s/.test(text) &&
		pickGUIDFromUrl(text) !== null &&
		select(blockEditorStore).canInsertBlockType(metadata.name)
	);
}

/** Comes before the transforms of the core's video and embed blocks, which accept the same files and links. */
const priority = 8;

export const transforms: BlockTransforms = {
	from: [
		{
			type: 'files',
			priority,
			isMatch: (files: readonly Blob[]) => files.some(isVideoFile),
			transform: (files: readonly Blob[]) =>
				filterVideoFiles(files).map((file) => createVideo({ src: createBlobURL(file) })),
		},
		{
			type: 'block',
			blocks: [DEFAULT_EMBED_BLOCK],
			isMatch: (embed: BlockAttributeValues) => getEmbeddedGuid(embed) !== null,
			transform: fromEmbed,
		},
		{
			type: 'raw',
			priority,
			isMatch: isVideoLink,
			transform({ textContent }: HtmlElement) {
				const url = textContent.trim();
				return createVideo({ ...pickVideoBlockAttributesFromUrl(url), guid: pickGUIDFromUrl(url) });
			},
		},
	],
	to: [
		{
			type: 'block',
			blocks: [DEFAULT_EMBED_BLOCK],
			isMatch: ({ guid, src }: ReelixAttributes) => Boolean(guid || src),
			transform: toEmbed,
		},
	],
	supportedMobileTransforms: [DEFAULT_EMBED_BLOCK],
};

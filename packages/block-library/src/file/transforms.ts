import { createBlobURL } from '@veltrane/block-editor/blob-url';
import { mediumOf } from '@veltrane/block-editor/uploads';
import {
	type Block,
	type BlockTransforms,
	type RichTextContent,
	createBlock,
} from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { select } from '@veltrane/data';
import type { MediaId } from '@veltrane/host';
import { createBody } from '@veltrane/html';
import { escapeEditableHTML } from '@veltrane/markup';
import { getFilename } from '@veltrane/url';
import type { AudioAttributes } from '../audio';
import type { ImageAttributes } from '../image/schema';
import { captionAsText, pictureAsText } from '../media/kept-words';
import { hasText } from '../media/markup';
import { hasAddress } from '../media/playable';
import type { FileAttributes } from './index';

const createFile = (
	href: string | undefined,
	fileName: RichTextContent,
	{ id, anchor }: { id?: MediaId; anchor?: string } = {},
): Block =>
	createBlock('core/file', {
		href,
		textLinkHref: href,
		fileName,
		id,
		anchor,
	});

const nameFile = (href: string | undefined): string => escapeEditableHTML(getFilename(href) ?? '');

/**
 * Creates a file block from media. The caption becomes the file's name. If there is no file, or if the
 * caption contains links, the caption follows as a paragraph, because the name itself is a link.
 */
function fromMedia(
	href: string | undefined,
	media: Pick<AudioAttributes, 'anchor' | 'caption' | 'id'>,
	usualName = '',
): Block[] {
	const { caption } = media;
	if (!hasText(caption)) return [createFile(href, usualName, media)];
	const isName = href && createBody(String(caption)).querySelectorAll('a').length === 0;
	return isName
		? [createFile(href, caption, media)]
		: [createFile(href, nameFile(href), media), ...captionAsText(caption)];
}

const toMedia = (kind: string, addressKey: string) => ({
	type: 'block' as const,
	blocks: [`core/${kind}`],
	isMatch(file: FileAttributes) {
		const { onSite } = mediumOf(file);
		const media = onSite
			? (select(coreStore).getMedia(onSite) as { mime_type?: string } | undefined)
			: undefined;
		return media?.mime_type?.includes(kind) ?? false;
	},
	transform: ({ anchor, fileName, href, id }: FileAttributes) =>
		createBlock(`core/${kind}` as string, { [addressKey]: href, caption: fileName, id, anchor }),
});

export const transforms: BlockTransforms<FileAttributes> = {
	from: [
		{
			type: 'files',
			// Comes after the transforms for particular types of files.
			priority: 15,
			isMatch: (files: readonly File[]) => files.length > 0,
			transform: (files: readonly File[]) =>
				files.map((file) => createFile(createBlobURL(file), escapeEditableHTML(file.name))),
		},
		...['core/audio', 'core/video'].map((name) => ({
			type: 'block' as const,
			blocks: [name],
			isMatch: hasAddress,
			transform: (media: AudioAttributes) => fromMedia(media.src, media),
		})),
		{
			type: 'block',
			blocks: ['core/image'],
			transform: (image: ImageAttributes) => [
				...fromMedia(image.url, image, nameFile(image.url)),
				...pictureAsText(image),
			],
		},
	],
	to: [toMedia('audio', 'src'), toMedia('video', 'src'), toMedia('image', 'url')],
};

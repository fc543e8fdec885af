import { createBlobURL } from '@veltrane/block-editor/blob-url';
import {
	type Block,
	type BlockTransforms,
	type RichTextContent,
	createBlock,
} from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { select } from '@veltrane/data';
import type { MediaId } from '@veltrane/host';
import { createBody, unwrap } from '@veltrane/html';
import { escapeEditableHTML } from '@veltrane/markup';
import { getFilename } from '@veltrane/url';
import type { AudioAttributes } from '../audio';
import type { ImageAttributes } from '../image';
import { pictureAsText } from '../media/kept-words';
import { hasText } from '../media/markup';
import { hasAddress } from '../media/playable';
import type { FileAttributes } from './index';

/** The name is a link to the file, and no link may stand in another. */
function withoutLinks(text: RichTextContent): RichTextContent {
	const body = createBody(String(text ?? ''));
	for (const link of body.querySelectorAll('a')) unwrap(link);
	return body.innerHTML;
}

const createFile = (
	href: string | undefined,
	fileName: RichTextContent,
	{ id, anchor }: { id?: MediaId; anchor?: string } = {},
): Block =>
	createBlock('core/file', {
		href,
		textLinkHref: href,
		fileName: withoutLinks(fileName),
		id,
		anchor,
	});

const toMedia = (kind: string, addressKey: string) => ({
	type: 'block' as const,
	blocks: [`core/${kind}`],
	isMatch({ id }: FileAttributes) {
		const media = id
			? (select(coreStore).getMedia(id) as { mime_type?: string } | undefined)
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
			// After the blocks that are made for a kind of file.
			priority: 15,
			isMatch: (files: readonly File[]) => files.length > 0,
			transform: (files: readonly File[]) =>
				files.map((file) => createFile(createBlobURL(file), escapeEditableHTML(file.name))),
		},
		...['core/audio', 'core/video'].map((name) => ({
			type: 'block' as const,
			blocks: [name],
			isMatch: hasAddress,
			transform: (media: AudioAttributes) => createFile(media.src, media.caption, media),
		})),
		{
			type: 'block',
			blocks: ['core/image'],
			transform: ({ caption, url, ...image }: ImageAttributes) => [
				createFile(
					url,
					hasText(caption) ? caption : escapeEditableHTML(getFilename(url) ?? ''),
					image,
				),
				...pictureAsText(image),
			],
		},
	],
	to: [toMedia('audio', 'src'), toMedia('video', 'src'), toMedia('image', 'url')],
};

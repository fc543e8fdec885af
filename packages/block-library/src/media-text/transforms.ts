import { cleanEmptyObject } from '@veltrane/block-editor/supports';
import { type Block, type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { CoverAttributes } from '../cover/schema';
import type { ImageAttributes } from '../image/schema';
import { captionAsText, keepWritten, pictureAsText } from '../media/kept-words';
import { hasAddress } from '../media/playable';
import type { VideoAttributes } from '../video';
import type { MediaTextAttributes } from './index';

function fromCover(cover: CoverAttributes, innerBlocks: Block[]): Block {
	const { align, anchor, customGradient, customOverlayColor, gradient, style, textColor } = cover;
	const ground = customGradient ? { gradient: customGradient } : { background: customOverlayColor };
	return createBlock(
		'core/media-text',
		{
			...{ align, anchor, gradient, textColor },
			backgroundColor: cover.overlayColor,
			mediaAlt: cover.alt,
			mediaId: cover.id,
			mediaType: cover.backgroundType,
			mediaUrl: cover.url,
			style: cleanEmptyObject({ color: { ...ground, text: style?.color?.text } }),
		},
		innerBlocks,
	);
}

function toCover(row: MediaTextAttributes, innerBlocks: Block[]): Block[] {
	const { align, anchor, focalPoint, gradient, mediaAlt: alt, mediaUrl: url, textColor } = row;
	const { background, gradient: customGradient, text } = row.style?.color ?? {};
	const cover = createBlock(
		'core/cover',
		{
			...{ align, alt, anchor, focalPoint, gradient, textColor, url },
			...(customGradient ? { customGradient } : { customOverlayColor: background }),
			backgroundType: row.mediaType,
			dimRatio: url ? 50 : 100,
			id: row.mediaId,
			overlayColor: row.backgroundColor,
			style: text ? { color: { text } } : undefined,
		},
		innerBlocks,
	);
	return [cover, ...pictureAsText({ url, alt, ...linkOf(row) }, ['alt'])];
}

/** Returns the attributes for the link of a picture, which this block and the image block share. */
const linkOf = ({
	href,
	linkClass,
	linkDestination,
	linkTarget,
	rel,
}: ImageAttributes | MediaTextAttributes) => ({
	href,
	linkClass,
	linkDestination,
	linkTarget,
	rel,
});

const mayBecome =
	(type: string) =>
	({ mediaType, mediaUrl }: MediaTextAttributes) =>
		!mediaUrl || mediaType === type;

export const transforms: BlockTransforms<MediaTextAttributes> = {
	from: [
		{
			type: 'block',
			blocks: ['core/image'],
			transform: (image: ImageAttributes) =>
				createBlock(
					'core/media-text',
					{
						mediaAlt: image.alt,
						mediaId: image.id,
						mediaUrl: image.url,
						mediaType: 'image',
						anchor: image.anchor,
						...linkOf(image),
					},
					[...captionAsText(image.caption), ...pictureAsText(image, ['alt', 'href'])],
				),
		},
		{
			type: 'block',
			blocks: ['core/video'],
			isMatch: hasAddress,
			transform: ({ anchor, caption, id, src }: VideoAttributes) =>
				createBlock(
					'core/media-text',
					{ mediaId: id, mediaUrl: src, mediaType: 'video', anchor },
					captionAsText(caption),
				),
		},
		{ type: 'block', blocks: ['core/cover'], transform: fromCover },
	],
	to: [
		{
			type: 'block',
			blocks: ['core/image'],
			isMatch: mayBecome('image'),
			transform: (row: MediaTextAttributes, innerBlocks: Block[]) => [
				createBlock('core/image', {
					alt: row.mediaAlt,
					id: row.mediaId,
					url: row.mediaUrl,
					anchor: row.anchor,
					...linkOf(row),
				}),
				...keepWritten(innerBlocks),
			],
		},
		{
			type: 'block',
			blocks: ['core/video'],
			isMatch: mayBecome('video'),
			transform: ({ anchor, mediaId, mediaUrl }: MediaTextAttributes, innerBlocks: Block[]) => [
				createBlock('core/video', { id: mediaId, src: mediaUrl, anchor }),
				...keepWritten(innerBlocks),
			],
		},
		{ type: 'block', blocks: ['core/cover'], transform: toCover },
	],
};

import { type Block, type BlockTransforms, createBlock } from '@veltrane/blocks';
import { type Picture, isPicture } from './picture';
import type { TiledGalleryAttributes } from './schema';

/** Rich text, or its HTML. */
type Captioned = { caption?: { toString(): string } };
type Source = Picture & Captioned;

const asText = ({ caption }: Captioned): Block[] => {
	const content = caption?.toString();
	return content?.trim() ? [createBlock('core/paragraph', { content })] : [];
};

/** A tiled gallery has no place for captions: they follow it as paragraphs. */
function toTiledGallery(pictures: readonly Source[]): Block[] {
	const images = pictures
		.filter(isPicture)
		.map(({ id, url, link, alt }) => ({ id, url, link, alt }));
	const ids = images.map(({ id }) => Number(id) || undefined);
	return [createBlock('zephra/tiled-gallery', { images, ids }), ...pictures.flatMap(asText)];
}

function fromGallery(gallery: Captioned & { images?: Source[] }, nested: Block[] = []): Block[] {
	const isImage = ({ name }: Block) => name === 'core/image';
	const tiles = nested.filter(isImage).map(({ attributes }) => attributes);
	return [
		...toTiledGallery(tiles.length > 0 ? tiles : (gallery.images ?? [])),
		// A site may have put other blocks beside them.
		...nested.filter((block) => !isImage(block)),
		...asText(gallery),
	];
}

/** A picture as a block of its own. */
export const toImageBlock = ({ id, url, alt }: Picture, more?: object): Block =>
	createBlock('core/image', { id: Number(id) || undefined, url, alt, ...more });

export const transforms: BlockTransforms<TiledGalleryAttributes> = {
	from: [
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['core/image'],
			isMatch: (images: Picture[]) => images.some(isPicture),
			transform: (images: Source[]) => toTiledGallery(images),
		},
		{
			type: 'block',
			blocks: ['core/gallery', 'zephra/slideshow'],
			transform: fromGallery,
		},
	],
	supportedMobileTransforms: ['core/image', 'core/gallery', 'zephra/slideshow'],
	to: [
		{
			type: 'block',
			blocks: ['core/gallery'],
			transform: ({ images, ids, columns, linkTo }: TiledGalleryAttributes) =>
				createBlock<string>('core/gallery', { images, ids, columns, linkTo, imageCrop: true }),
		},
		{
			type: 'block',
			blocks: ['core/image'],
			transform: ({ align, images }: TiledGalleryAttributes) =>
				images.length > 0
					? images.map((image) => toImageBlock(image, { align }))
					: createBlock('core/image'),
		},
	],
};

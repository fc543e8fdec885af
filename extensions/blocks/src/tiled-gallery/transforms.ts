import { type Block, type BlockTransforms, createBlock } from '@veltrane/blocks';
import { type Picture, picturesOf } from './picture';
import type { TiledGalleryAttributes } from './schema';

const isInLibrary = ({ id, url }: Picture) => Boolean(id && url);

function toTiledGallery(pictures: readonly Picture[]): Block {
	const images = pictures
		.filter(isInLibrary)
		.map(({ id, url, link, alt }) => ({ id, url, link, alt }));
	return createBlock('zephra/tiled-gallery', { images, ids: images.map(({ id }) => Number(id)) });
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
			isMatch: (images: Picture[]) => images.some(isInLibrary),
			transform: toTiledGallery,
		},
		{
			type: 'block',
			blocks: ['core/gallery', 'zephra/slideshow'],
			transform: ({ images = [] }: { images?: Picture[] }, nested: Block[] = []) =>
				toTiledGallery(picturesOf(images, nested)),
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

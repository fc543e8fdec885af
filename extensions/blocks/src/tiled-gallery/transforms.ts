import { type Block, type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { Picture } from './picture';
import type { TiledGalleryAttributes } from './schema';

/** Rich text, or its HTML. */
type Captioned = { caption?: { toString(): string } };
type Source = Picture & Captioned;

const isPicture = ({ id, url }: Picture) => Boolean(id || url);

/** A tiled gallery has no place for captions: they follow it as paragraphs. */
function toTiledGallery(pictures: readonly Source[], whole: Captioned = {}): Block[] {
	const images = pictures
		.filter(isPicture)
		.map(({ id, url, link, alt }) => ({ id, url, link, alt }));
	const ids = images.map(({ id }) => Number(id) || undefined);
	return [
		createBlock('zephra/tiled-gallery', { images, ids }),
		...[...pictures, whole]
			.map(({ caption }) => caption?.toString())
			.filter((content) => content?.trim())
			.map((content) => createBlock('core/paragraph', { content })),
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
			transform: (gallery: Captioned & { images?: Source[] }, nested: Block[] = []) =>
				toTiledGallery(
					nested.length > 0 ? nested.map(({ attributes }) => attributes) : (gallery.images ?? []),
					gallery,
				),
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

import { captionAsText, pictureAsText } from '@veltrane/block-library/kept-words';
import {
	type Block,
	type BlockTransforms,
	type RichTextContent,
	createBlock,
} from '@veltrane/blocks';
import { readMediaId } from '@veltrane/host';
import { type Picture, isPicture } from './picture';
import type { TiledGalleryAttributes } from './schema';

type Captioned = { caption?: RichTextContent };
type Source = Picture & Captioned & { title?: string; href?: string; linkDestination?: string };

/**
 * Creates a tiled gallery. The gallery can't store captions and links of single pictures, so these follow the
 * gallery as paragraphs.
 */
function toTiledGallery(pictures: readonly Source[]): Block[] {
	const images = pictures
		.filter(isPicture)
		.map(({ id, url, link, alt }) => ({ id, url, link, alt }));
	const ids = images.map(({ id }) => Number(id) || undefined);
	return [
		createBlock('zephra/tiled-gallery', { images, ids }),
		...pictures.flatMap((picture) => [
			...captionAsText(picture.caption),
			...pictureAsText(picture, ['alt']),
		]),
	];
}

function fromGallery(gallery: Captioned & { images?: Source[] }, nested: Block[] = []): Block[] {
	const isImage = ({ name }: Block) => name === 'core/image';
	const tiles = nested.filter(isImage).map(({ attributes }) => attributes);
	return [
		...toTiledGallery(tiles.length > 0 ? tiles : (gallery.images ?? [])),
		// A gallery from the site may contain other blocks besides its pictures.
		...nested.filter((block) => !isImage(block)),
		...captionAsText(gallery.caption),
	];
}

/** Returns an image block with the picture. */
export const toImageBlock = ({ id, url, alt }: Picture, more?: object): Block =>
	createBlock('core/image', { id: readMediaId(id) || undefined, url, alt, ...more });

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

import { createBlobURL } from '@veltrane/block-editor/blob-url';
import { type Block, type BlockTransforms, createBlock } from '@veltrane/blocks';
import { addFilter } from '@veltrane/hooks';
import { readMediaId } from '@veltrane/host';
import type { ImageAttributes } from '../image/schema';
import { captionAsText, pictureAsText } from '../media/kept-words';
import { isGalleryV2Enabled } from './generation';
import { LISTED_LINKS, NESTED_LINKS, listImages, nameLink, readId } from './pictures';
import type { GalleryAttributes } from './schema';

type Picture = Partial<ImageAttributes>;
type Shortcode = { named: Readonly<Record<string, string | undefined>> };

/** Creates a gallery of the generation that the host has chosen. */
function createGallery(
	attributes: Partial<GalleryAttributes>,
	pictures: readonly Picture[],
): Block {
	if (isGalleryV2Enabled()) {
		const blocks = pictures.map((picture) =>
			createBlock('core/image', { ...picture, width: undefined, height: undefined }),
		);
		return createBlock('core/gallery', attributes, blocks);
	}
	const images = pictures.map(({ alt, caption, id, url }) => ({
		id: id ? String(id) : undefined,
		url,
		alt,
		caption,
	}));
	return createBlock('core/gallery', { ...attributes, ...listImages(images) });
}

function fromImages(images: readonly ImageAttributes[]): Block[] {
	const shared = (key: 'align' | 'sizeSlug') =>
		images.every((image) => image[key] === images[0]![key]) ? images[0]![key] : undefined;
	const pictures = images.filter(({ url }) => url);
	return [
		createGallery({ align: shared('align'), sizeSlug: shared('sizeSlug') }, pictures),
		...(isGalleryV2Enabled() ? [] : pictures.flatMap((picture) => pictureAsText(picture, ['alt']))),
		// The user may have written a caption or a description before choosing a picture.
		...images
			.filter(({ url }) => !url)
			.flatMap((image) => [...captionAsText(image.caption), ...pictureAsText(image)]),
	];
}

function fromShortcode({ named: { columns = '3', ids = '', link, orderby } }: Shortcode): Block {
	const isLinked = link === LISTED_LINKS.file || link === LISTED_LINKS.page;
	return createBlock(
		'core/gallery',
		{
			columns: readId(columns),
			linkTo: nameLink(isLinked ? link : undefined, NESTED_LINKS),
			randomOrder: orderby === 'rand',
		},
		(ids ? ids.split(',') : []).map((id) => createBlock('core/image', { id: readId(id) })),
	);
}

const KEPT = [
	'url',
	'alt',
	'caption',
	'title',
	'href',
	'rel',
	'linkClass',
	'id',
	'sizeSlug',
	'linkDestination',
	'linkTarget',
	'anchor',
	'className',
];

const isImage = ({ name }: Block): boolean => name === 'core/image';

function toImages(
	{ align, caption, ids, images, sizeSlug }: GalleryAttributes,
	innerBlocks: readonly Block[],
): Block[] {
	const nested = innerBlocks.filter(isImage);
	const pictures =
		nested.length > 0
			? nested.map(({ attributes }) =>
					Object.fromEntries(KEPT.map((key) => [key, attributes[key]])),
				)
			: images.map((image, index) => ({
					id: ids[index] ?? readMediaId(image.id),
					url: image.url,
					alt: image.alt,
					caption: image.caption,
					sizeSlug,
				}));
	return [
		...(pictures.length > 0 ? pictures : [{}]).map((picture) =>
			createBlock('core/image', { ...picture, align }),
		),
		// A gallery from the site may contain other blocks besides its pictures.
		...innerBlocks.filter((block) => !isImage(block)),
		...captionAsText(caption),
	];
}

/**
 * Converts the list of a new gallery to image blocks if the host wants those. Transforms of other blocks may
 * still create galleries with lists.
 */
function nestImages(block: Block): Block {
	const { images, sizeSlug } = block.attributes as GalleryAttributes;
	if (block.name !== 'core/gallery' || !isGalleryV2Enabled() || !images?.length) {
		return block;
	}
	return {
		...block,
		attributes: { ...block.attributes, ...listImages([]) },
		innerBlocks: images.map(({ alt, id, url }) =>
			createBlock('core/image', { url, id: readMediaId(id), alt, sizeSlug }),
		),
	};
}

addFilter(
	'blocks.switchToBlockType.transformedBlock',
	'core/gallery/update-third-party-transform-to',
	nestImages,
);

export const transforms: BlockTransforms<GalleryAttributes> = {
	from: [
		{ type: 'block', isMultiBlock: true, blocks: ['core/image'], transform: fromImages },
		{
			type: 'shortcode',
			tag: 'gallery',
			isMatch: ({ named }: Shortcode) => named.ids !== undefined,
			transform: fromShortcode,
		},
		{
			type: 'files',
			priority: 1,
			isMatch: (files: readonly Blob[]) =>
				files.length !== 1 && files.every(({ type }) => type.startsWith('image/')),
			transform: (files: readonly Blob[]) =>
				createGallery(
					{},
					files.map((file) => ({ url: createBlobURL(file) })),
				),
		},
	],
	to: [{ type: 'block', blocks: ['core/image'], transform: toImages }],
};

import type { BlockAttributeSchemas, BlockDeprecation } from '@veltrane/blocks';
import { TEXT, innerHTML } from '../media/markup';
import { isGalleryV2Enabled } from './generation';
import { type Saved, getListClass, itemsOf, linkListed, saveListed, saveNested } from './markup';
import {
	LISTED_LINKS,
	NESTED_LINKS,
	listImages,
	migrateToNestedImages,
	nameLink,
	readId,
} from './pictures';
import { CAPTION, ITEM_CAPTION, listOf, pictureQuery, schema, supports } from './schema';

const { columns, fixedHeight, ids, imageCrop, sizeSlug } = schema;
const { fullUrl: _, ...withoutFullUrl } = pictureQuery;
const ofPicture = (attribute: string) => ({ source: 'attribute', attribute }) as const;

const texts = {
	images: listOf('.blocks-gallery-item', {
		...pictureQuery,
		caption: innerHTML(`.${ITEM_CAPTION}`),
	}),
	caption: innerHTML(`.${CAPTION}`),
};
const base = { columns, imageCrop, linkTo: { ...TEXT, default: 'none' } };
const inList = (query: object) =>
	listOf('ul.vt-block-gallery .blocks-gallery-item', {
		...query,
		caption: innerHTML('figcaption'),
	});

/**
 * Returns an earlier version of a gallery that lists its pictures in an attribute. Its pictures become image
 * blocks, unless the host has set the editor to galleries with lists.
 */
const listed = (
	attributes: BlockAttributeSchemas,
	version: BlockDeprecation<Saved>,
	update = (saved: Saved): Saved => saved,
): BlockDeprecation =>
	({
		attributes,
		supports: { align: true },
		migrate({ align, ...others }: Saved) {
			// Today's galleries have no alignment "none".
			const saved = { ...others, align: align === 'none' ? undefined : align };
			return isGalleryV2Enabled()
				? migrateToNestedImages(saved)
				: { ...update(saved), linkTo: nameLink(saved.linkTo, LISTED_LINKS) };
		},
		...version,
	}) as BlockDeprecation;

const saveFigure = ({ attributes }: { attributes: Saved }) =>
	saveListed(attributes, { links: NESTED_LINKS, captions: 'plain' });

const saveList = ({ attributes }: { attributes: Saved }) => (
	<ul className={getListClass(attributes)}>
		{itemsOf(attributes, { links: NESTED_LINKS, captions: 'bare' })}
	</ul>
);

const saveRow = ({ attributes }: { attributes: Saved }) => (
	<div className={getListClass(attributes, attributes.align === 'none' && 'alignnone')}>
		{attributes.images?.map((image, index) => (
			<figure key={index} className="blocks-gallery-image">
				{linkListed(
					image,
					attributes,
					NESTED_LINKS,
					<img src={image.url} alt={image.alt} data-id={image.id} />,
				)}
			</figure>
		))}
	</div>
);

/** The earlier versions of the gallery, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	// The current markup of both generations. If the host has set the editor to one generation, galleries of
	// the other one are read as earlier versions.
	{ attributes: schema, supports, save: ({ attributes }) => saveNested(attributes) },
	listed(schema, {
		supports,
		save: ({ attributes }) => saveListed(attributes),
		isEligible: (_attributes, _blocks, { block }) =>
			isGalleryV2Enabled() && block.attributes.images?.length > 0,
	}),

	{
		attributes: { ...schema, ...texts },
		supports,
		save: ({ attributes }) => saveNested(attributes, true),
	},
	listed(
		{ ...texts, ids, columns, imageCrop, fixedHeight, linkTo: TEXT, sizeSlug },
		{
			supports: { anchor: true, align: true },
			save: ({ attributes }) => saveListed(attributes, { links: LISTED_LINKS, captions: 'plain' }),
		},
	),
	listed(
		{ ...texts, ids, ...base, sizeSlug },
		{
			save: saveFigure,
			isEligible: ({ linkTo }) => !linkTo || linkTo === 'attachment' || linkTo === 'media',
		},
		withNumbers,
	),
	listed(
		{ ...texts, ids, ...base },
		{
			save: saveFigure,
			isEligible: (saved) =>
				Array.isArray(saved.ids) && saved.ids.some((id) => typeof id === 'string'),
		},
		withNumbers,
	),
	listed({ images: inList(pictureQuery), ids, ...base }, { save: saveList }),
	listed(
		{ images: inList(withoutFullUrl), ...base },
		{
			save: saveList,
			isEligible: ({ images, ids: numbers }) =>
				Array.isArray(images) &&
				images.length > 0 &&
				(numbers?.length !== images.length ||
					images.some((image, index) => !image?.id || readId(image.id) !== numbers[index])),
		},
		(saved) => ({ ...saved, ...listImages(saved.images ?? []) }),
	),
	listed(
		{
			images: listOf('div.vt-block-gallery figure.blocks-gallery-image img', {
				url: ofPicture('src'),
				alt: { ...ofPicture('alt'), default: '' },
				id: ofPicture('data-id'),
			}),
			...base,
			align: { ...TEXT, default: 'none' },
		},
		{ save: saveRow },
	),
];

/** Converts the ids to numbers. Some versions saved them as texts. */
function withNumbers(saved: Saved): Saved {
	return { ...saved, ids: saved.ids?.map((id) => readId(id) ?? null) };
}

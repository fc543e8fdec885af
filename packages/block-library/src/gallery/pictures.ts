/** What both generations do with pictures, and the way from the first to the second. */
import { getIds } from '@veltrane/block-editor/uploads';
import { type Block, createBlock, disarmText } from '@veltrane/blocks';
import { readMediaId } from '@veltrane/host';
import {
	LINK_DESTINATION_ATTACHMENT,
	LINK_DESTINATION_MEDIA,
	LINK_DESTINATION_NONE,
} from '../image/link';
import type { ImageAttributes } from '../image/schema';
import { hasText } from '../media/markup';
import { type MediaRecord, getSizeURL } from '../media/sizes';
import type { GalleryAttributes, ListedImage } from './schema';

/** What the first generation calls the links to a picture's file and to its page. */
export const LISTED_LINKS = { file: 'file', page: 'post' } as const;
export const NESTED_LINKS = {
	file: LINK_DESTINATION_MEDIA,
	page: LINK_DESTINATION_ATTACHMENT,
} as const;

export type LinkNames = typeof LISTED_LINKS | typeof NESTED_LINKS;

/** A kind of link as one generation calls it; any other kind stays as it is. */
export function nameLink(linkTo: string | undefined, names: LinkNames): string {
	const kind = (['file', 'page'] as const).find(
		(key) => linkTo === LISTED_LINKS[key] || linkTo === NESTED_LINKS[key],
	);
	return kind ? names[kind] : linkTo || LINK_DESTINATION_NONE;
}

interface Page {
	vt?: { media?: { view?: { settings?: { defaultProps?: { link?: string } } } } };
}

/** The kind of link that pictures of this site usually have. Only the page around a browser's editor tells it. */
export const getUsualLink = (names: LinkNames): string =>
	nameLink((globalThis as Page).vt?.media?.view?.settings?.defaultProps?.link, names);

/** What an image block holds of a kind of link; nothing for one that the user typed. */
export function getHrefAndDestination(
	image: Pick<MediaRecord, 'link' | 'source_url' | 'url'> | undefined,
	linkTo: string | undefined,
): { href?: string; linkDestination?: string } {
	const linkDestination = nameLink(linkTo, NESTED_LINKS);
	const links: Readonly<Record<string, string | undefined>> = {
		[LINK_DESTINATION_MEDIA]: image?.source_url || image?.url,
		[LINK_DESTINATION_ATTACHMENT]: image?.link,
		[LINK_DESTINATION_NONE]: undefined,
	};
	return Object.hasOwn(links, linkDestination)
		? { href: links[linkDestination], linkDestination }
		: {};
}

export const readId = (id: unknown): number | undefined => parseInt(String(id), 10) || undefined;

/** The attributes that hold a list of pictures: `ids` never changes by itself. */
export const listImages = (images: ListedImage[]): Pick<GalleryAttributes, 'images' | 'ids'> => ({
	images,
	ids: getIds(images),
});

/** A number of columns that is set; less than one is none. */
export const readColumns = (columns: number | undefined): number | undefined =>
	columns !== undefined && columns >= 1 ? columns : undefined;

export const defaultColumnsNumber = (count: number): number => Math.min(3, count || 3);

/** A gallery has no more columns than pictures. */
export const limitColumns = (columns: number | undefined, count: number): number | undefined =>
	readColumns(columns && Math.min(columns, count));

export function migrateToNestedImages({
	images = [],
	...attributes
}: Partial<Omit<GalleryAttributes, 'caption' | 'ids'>> & { ids?: unknown }): [
	Partial<GalleryAttributes>,
	Block[],
] {
	const linkTo = nameLink(attributes.linkTo, NESTED_LINKS);
	const blocks = images.map(({ alt, caption, id, link, url }) =>
		createBlock('core/image', {
			id: readMediaId(id) || undefined,
			url,
			alt,
			caption,
			sizeSlug: attributes.sizeSlug,
			linkDestination: linkTo,
			...getHrefAndDestination({ link, url }, linkTo),
		}),
	);
	const columns = readColumns(attributes.columns);
	return [{ ...attributes, columns, images: [], ids: [], linkTo, allowResize: false }, blocks];
}

/** What a picture that is new in a gallery takes from it and from its record; what it has of its own stays. */
export function inheritFromGallery(
	{ linkTarget, linkTo, sizeSlug }: GalleryAttributes,
	image: Partial<ImageAttributes>,
	record: MediaRecord,
): Partial<ImageAttributes> | undefined {
	// Part by part: a link that was set for all pictures meanwhile keeps none from its size.
	if (image.linkDestination && (image.sizeSlug || !sizeSlug) && !image.align) {
		return undefined;
	}
	const link = image.linkDestination || linkTo;
	return {
		url: getSizeURL(record, sizeSlug) ?? record.url ?? record.source_url ?? image.url,
		linkDestination: nameLink(link, NESTED_LINKS),
		...getHrefAndDestination(record, link),
		...(!image.linkTarget && !image.rel && linkTarget && { linkTarget: '_blank' }),
		sizeSlug,
		caption: hasText(image.caption)
			? image.caption
			: disarmText(record.caption?.raw ?? '') || undefined,
		alt: image.alt || record.alt_text || '',
		align: undefined,
	};
}

/**
 * Functions for the pictures of galleries of both generations, and the conversion from the first generation
 * to the second.
 */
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

/**
 * The values of `linkTo` with which galleries of the first generation link pictures to their file or to their
 * page.
 */
export const LISTED_LINKS = { file: 'file', page: 'post' } as const;
export const NESTED_LINKS = {
	file: LINK_DESTINATION_MEDIA,
	page: LINK_DESTINATION_ATTACHMENT,
} as const;

export type LinkNames = typeof LISTED_LINKS | typeof NESTED_LINKS;

/**
 * Returns the value of `linkTo` that has the same meaning in the generation of galleries to which `names`
 * belongs. Values for other types of links stay as they are.
 */
export function nameLink(linkTo: string | undefined, names: LinkNames): string {
	const kind = (['file', 'page'] as const).find(
		(key) => linkTo === LISTED_LINKS[key] || linkTo === NESTED_LINKS[key],
	);
	return kind ? names[kind] : linkTo || LINK_DESTINATION_NONE;
}

interface Page {
	vt?: { media?: { view?: { settings?: { defaultProps?: { link?: string } } } } };
}

/**
 * Returns the site's default type of link for pictures. Only the web page around the browser's editor
 * provides it.
 */
export const getUsualLink = (names: LinkNames): string =>
	nameLink((globalThis as Page).vt?.media?.view?.settings?.defaultProps?.link, names);

/**
 * Returns the attributes of an image block for a type of link. Returns none if the user has typed the link's
 * address, which then stays as it is.
 */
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

/** Returns the attributes for a list of pictures. `ids` is always derived from the list. */
export const listImages = (images: ListedImage[]): Pick<GalleryAttributes, 'images' | 'ids'> => ({
	images,
	ids: getIds(images),
});

/** Returns the number of columns that is set. A number below one counts as not set. */
export const readColumns = (columns: number | undefined): number | undefined =>
	columns !== undefined && columns >= 1 ? columns : undefined;

export const defaultColumnsNumber = (count: number): number => Math.min(3, count || 3);

/** Returns the number of columns, which can't be greater than the number of pictures. */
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

/**
 * Returns the settings that a picture takes from its new gallery and from its record on the site. Settings
 * that the picture has already are kept.
 */
export function inheritFromGallery(
	{ linkTarget, linkTo, sizeSlug }: GalleryAttributes,
	image: Partial<ImageAttributes>,
	record: MediaRecord,
): Partial<ImageAttributes> | undefined {
	// Each setting is checked on its own. If the user sets a link for all pictures while a record is awaited,
	// the new picture must still get its size.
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

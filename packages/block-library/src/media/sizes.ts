import type { ImageRecord } from '../image/size';

/** The record of a picture. The site and the host have different names for the same details. */
export interface MediaRecord extends ImageRecord {
	id?: number | string;
	url?: string;
	alt?: string;
	alt_text?: string;
	caption?: { raw?: string };
	sizes?: Readonly<Record<string, { url?: string }>>;
}

type Sized = Pick<MediaRecord, 'sizes' | 'media_details'>;

export const getSizeURL = (media: Sized | undefined, slug: string): string | undefined =>
	media?.sizes?.[slug]?.url || media?.media_details?.sizes?.[slug]?.source_url;

/** Returns the sizes that at least one of the pictures has. */
export const getSizeOptions = (
	records: readonly (Sized | undefined)[],
	sizes: readonly { slug: string; name: string }[],
): { value: string; label: string }[] =>
	sizes
		.filter(({ slug }) => records.some((record) => getSizeURL(record, slug)))
		.map(({ slug, name }) => ({ value: slug, label: name }));

import type { ImageRecord } from '../image/size';

/** What the site or the host knows of a picture; each has its own names for it. */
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

/** The sizes in which at least one of the pictures can be had. */
export const getSizeOptions = (
	records: readonly (Sized | undefined)[],
	sizes: readonly { slug: string; name: string }[],
): { value: string; label: string }[] =>
	sizes
		.filter(({ slug }) => records.some((record) => getSizeURL(record, slug)))
		.map(({ slug, name }) => ({ value: slug, label: name }));

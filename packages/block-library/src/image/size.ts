import type { ImageAttributes } from './schema';

/** What the site knows of a picture, as far as blocks ask. */
export interface ImageRecord {
	/** The original file. */
	source_url?: string;
	/** The page about the picture. */
	link?: string;
	media_details?: { sizes?: Readonly<Record<string, { source_url?: string }>> };
}

/** The smallest side that a picture can be given. @public */
export const MIN_SIZE = 20;

/** Where the picture lies in that size, if the site has it. */
export const getImageSourceUrl = (
	image: ImageRecord | null | undefined,
	sizeSlug: string | undefined,
): string | undefined =>
	(sizeSlug && image?.media_details?.sizes?.[sizeSlug]?.source_url) || undefined;

/** What a block changes to show the picture in that size; nothing when the site doesn't have it. */
export function getImageSizeAttributes(
	image: ImageRecord | null | undefined,
	sizeSlug: string,
): Partial<ImageAttributes> {
	const url = getImageSourceUrl(image, sizeSlug);
	return url ? { url, width: undefined, height: undefined, sizeSlug } : {};
}

/** The number that a ratio such as "16/9" stands for. */
export function evalAspectRatio(value: string): number {
	const [width, height = 1] = value.split('/').map(Number);
	const ratio = width! / height;
	return ratio === 0 || ratio === Infinity ? NaN : ratio;
}

import type { ImageAttributes } from './schema';

/** The parts of the site's record of a picture that image blocks use. */
export interface ImageRecord {
	/** The address of the original file. */
	source_url?: string;
	/** The address of the picture's attachment page. */
	link?: string;
	media_details?: { sizes?: Readonly<Record<string, { source_url?: string }>> };
}

/** The smallest width or height that a picture can be given, in pixels. @public */
export const MIN_SIZE = 20;

/** Returns the address of the picture in that size, or undefined if the site doesn't have the size. */
export const getImageSourceUrl = (
	image: ImageRecord | null | undefined,
	sizeSlug: string | undefined,
): string | undefined =>
	(sizeSlug && image?.media_details?.sizes?.[sizeSlug]?.source_url) || undefined;

/** Returns the changes that show the picture in that size, or none if the site doesn't have the size. */
export function getImageSizeAttributes(
	image: ImageRecord | null | undefined,
	sizeSlug: string,
): Partial<ImageAttributes> {
	const url = getImageSourceUrl(image, sizeSlug);
	return url ? { url, width: undefined, height: undefined, sizeSlug } : {};
}

/** Returns the value of an aspect ratio such as "16/9". */
export function evalAspectRatio(value: string): number {
	const [width, height = 1] = value.split('/').map(Number);
	const ratio = width! / height;
	return ratio === 0 || ratio === Infinity ? NaN : ratio;
}

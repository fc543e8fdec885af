/** Whether new galleries are made of image blocks. The host may change its mind while a post is open. */
export const isGalleryV2Enabled = (): boolean =>
	(globalThis as { vt?: { galleryBlockV2Enabled?: boolean } }).vt?.galleryBlockV2Enabled !== false;

/**
 * Whether a gallery is of the first generation, which lists its pictures in an attribute. What it holds
 * decides, so that no picture is lost; the host only decides about an empty one.
 */
export const isListed = (
	images: readonly unknown[] | undefined,
	innerBlockCount: number,
): boolean => innerBlockCount === 0 && (Boolean(images?.length) || !isGalleryV2Enabled());

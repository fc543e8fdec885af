/** Whether the pictures of new galleries are image blocks. The host can change this while a post is open. */
export const isGalleryV2Enabled = (): boolean =>
	(globalThis as { vt?: { galleryBlockV2Enabled?: boolean } }).vt?.galleryBlockV2Enabled !== false;

/**
 * Whether a gallery is of the first generation, which lists its pictures in an attribute. This depends on the
 * gallery's content, so that no picture is lost. Only for an empty gallery does the host's setting decide.
 */
export const isListed = (
	images: readonly unknown[] | undefined,
	innerBlockCount: number,
): boolean => innerBlockCount === 0 && (Boolean(images?.length) || !isGalleryV2Enabled());

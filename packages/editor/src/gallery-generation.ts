/**
 * Whether new galleries are made of image blocks. Stands in the global object, where blocks of other
 * origin look for it too.
 */
export function setGalleryGeneration(hasImageBlocks: boolean): void {
	const scope = globalThis as { vt?: { galleryBlockV2Enabled?: boolean } };
	scope.vt = { ...scope.vt, galleryBlockV2Enabled: hasImageBlocks };
}

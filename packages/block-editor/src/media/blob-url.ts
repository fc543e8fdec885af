const blobs = new Map<string, Blob>();

/** An address under which a file in memory can be shown. Whoever asks for it revokes it when done. */
export function createBlobURL(file: Blob): string {
	const url = URL.createObjectURL(file);
	blobs.set(url, file);
	return url;
}

/** The file behind an address that `createBlobURL` gave, until it is revoked. */
export const getBlobByURL = (url: string): Blob | undefined => blobs.get(url);

/** What kind of media that file is, such as "image". */
export const getBlobTypeByURL = (url: string): string | undefined =>
	getBlobByURL(url)?.type.split('/')[0];

export const isBlobURL = (url: unknown): url is string =>
	typeof url === 'string' && url.startsWith('blob:');

export function revokeBlobURL(url: string): void {
	if (blobs.delete(url)) {
		URL.revokeObjectURL(url);
	}
}

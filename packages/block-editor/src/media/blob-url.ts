const blobs = new Map<string, Blob>();

/**
 * Creates an address under which a file in memory can be shown. The caller has to revoke the address after
 * use.
 */
export function createBlobURL(file: Blob): string {
	const url = URL.createObjectURL(file);
	blobs.set(url, file);
	return url;
}

/** Returns the file for an address from `createBlobURL`, until the address is revoked. */
export const getBlobByURL = (url: string): Blob | undefined => blobs.get(url);

/** Returns the kind of media of a file in memory, such as "image". */
export const getBlobTypeByURL = (url: string): string | undefined =>
	getBlobByURL(url)?.type.split('/')[0];

export const isBlobURL = (url: unknown): url is string =>
	typeof url === 'string' && url.startsWith('blob:');

export function revokeBlobURL(url: string): void {
	if (blobs.delete(url)) {
		URL.revokeObjectURL(url);
	}
}

/**
 * The files whose addresses a page can't load: files on the simulated phone, whose addresses begin with
 * "file:", and files that were uploaded to the simulated site. To show or play one of them, get an address
 * that the page can load from `loadable`.
 */
const files = new Map<string, { file: File; url: string }>();

/**
 * The browser's cache that keeps the files between visits. It is only open if the preview also keeps the
 * post.
 */
let shelf: Cache | undefined;
const placeOf = (address: string) => `/kept-file?${encodeURIComponent(address)}`;

export function keepFileAt(address: string, file: File): void {
	files.set(address, { file, url: URL.createObjectURL(file) });
	const headers = { 'content-type': file.type, 'x-name': encodeURIComponent(file.name) };
	void shelf?.put(placeOf(address), new Response(file, { headers }));
}

/** Stores a file on the simulated phone and returns its address. */
export function keepFile(file: File): string {
	const address = `file:///phone/${crypto.randomUUID()}/${encodeURIComponent(file.name)}`;
	keepFileAt(address, file);
	return address;
}

export const fileAt = (address: string): File | undefined => files.get(address)?.file;

/** Returns an address from which the page can load the file. Addresses of other files are returned unchanged. */
export function loadable(address: string): string {
	return files.get(address.replace(/\?.*/, ''))?.url ?? address;
}

/** Restores the files of earlier visits, and keeps the files of this one for later visits. */
export async function openShelf(): Promise<void> {
	// Browsers offer caches only on secure addresses. A preview that is opened from another machine keeps no
	// files.
	shelf = await globalThis.caches?.open('tessaro-preview');
	for (const request of (await shelf?.keys()) ?? []) {
		const response = await shelf?.match(request);
		if (!response) continue;
		const name = decodeURIComponent(response.headers.get('x-name') ?? '');
		const file = new File([await response.blob()], name, {
			type: response.headers.get('content-type') ?? '',
		});
		const address = decodeURIComponent(new URL(request.url).search.slice(1));
		files.set(address, { file, url: URL.createObjectURL(file) });
	}
}

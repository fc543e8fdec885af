/**
 * Files whose addresses a page can't load: those that only the phone holds, which begin with
 * "file:", and those that were sent to the site. Whatever shows a picture or plays a sound asks for
 * the address that it can load.
 */
const files = new Map<string, { file: File; url: string }>();

/** Where files outlast a visit; only while the preview keeps its post. */
let shelf: Cache | undefined;
const placeOf = (address: string) => `/kept-file?${encodeURIComponent(address)}`;

export function keepFileAt(address: string, file: File): void {
	files.set(address, { file, url: URL.createObjectURL(file) });
	const headers = { 'content-type': file.type, 'x-name': encodeURIComponent(file.name) };
	void shelf?.put(placeOf(address), new Response(file, { headers }));
}

/** Puts a file on the phone and answers with its address. */
export function keepFile(file: File): string {
	const address = `file:///phone/${crypto.randomUUID()}/${encodeURIComponent(file.name)}`;
	keepFileAt(address, file);
	return address;
}

export const fileAt = (address: string): File | undefined => files.get(address)?.file;

/** The address under which the page finds what another address stands for. */
export function loadable(address: string): string {
	return files.get(address.replace(/\?.*/, ''))?.url ?? address;
}

/** Brings back the files of earlier visits, and keeps those of this one. */
export async function openShelf(): Promise<void> {
	// Browsers offer this to safe addresses only; a preview seen from another machine goes without.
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

/**
 * Files that only the phone holds. Their addresses begin with "file:", as on a phone, which a page
 * can't load: what shows a picture or plays a sound asks for the address that it can.
 */
const contents = new Map<string, string>();

let count = 0;

/** Puts a file on the phone and answers with its address. */
export function keepFile(file: File): string {
	const address = `file:///phone/${++count}/${encodeURIComponent(file.name)}`;
	contents.set(address, URL.createObjectURL(file));
	return address;
}

/** The address under which the page finds what an address on the phone stands for. */
export function loadable(address: string): string {
	return contents.get(address) ?? address;
}

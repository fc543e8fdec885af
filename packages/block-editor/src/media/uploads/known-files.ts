import { type MediaId, watchFilesOfHost } from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';

/**
 * Files of the phone that the host handed over, and pictures that the writer tapped. Only these may go to the site:
 * any other address stands in the post because somebody wrote it there, and can lead to whatever the app may read.
 */
const known = new Set<string>();
const listeners = new Set<() => void>();

const tell = () => listeners.forEach((listener) => listener());

export const isKnownFile = (url: string): boolean => known.has(url);

export function knowFile(url: string): void {
	known.add(url);
	tell();
}

watchFilesOfHost((_id, url) => knowFile(url));

/** For one that the host doesn't take on: the writer may try it again. */
export function forgetFile(url: string): void {
	known.delete(url);
	tell();
}

export function watchKnownFiles(listener: () => void): () => void {
	listeners.add(listener);
	return () => void listeners.delete(listener);
}

/** What people can see before they send it. Android's gallery gives its pictures no names. */
const PICTURE =
	/^(?:ph:|content:\/\/media\/[^?#]*\/images\/|[^?#]*\.(?:avif|bmp|gif|hei[cf]|jpe?g|png|tiff?|webp)$)/i;

/** Whether media are a picture of the phone that goes to the site only if the writer says so. */
export const isUnsent = (id: MediaId | null | undefined, url: string | null | undefined): boolean =>
	!id && isOnPhone(url) && PICTURE.test(url) && !known.has(url);

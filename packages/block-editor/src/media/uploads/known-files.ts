import { watchFilesOfHost } from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';
import { getOwnAddress, tell } from './ledger';
import type { HeldFile } from './medium';

/** How a file of the phone stands that has no name of the host's. */
type Standing = 'uploading' | 'failed' | 'unsent';

/**
 * Files that the host handed over, and those that the writer tapped. Only these may go to the site: any other
 * address stands in the post because somebody wrote it there, and can lead to whatever the app may read.
 */
const allowed = new Map<string, Standing>();

function set(url: string, standing: Standing): void {
	allowed.set(url, standing);
	tell();
}

export const allowUpload = (url: string): void => set(url, 'uploading');

watchFilesOfHost((_id, url) => allowUpload(url));

/** For one that the host doesn't take on: the writer may try it again. */
export const noteRefused = (url: string): void => set(url, 'failed');

export const getStanding = (file: HeldFile): Standing =>
	allowed.get(getOwnAddress(file)) ?? 'unsent';

/** What people can see or hear before they send it. Android's gallery gives its files no names. */
const MEDIA =
	/^(?:ph:|content:\/\/media\/[^?#]*\/(?:audio|images|video)\/|[^?#]*\.(?:3gp|aac|avif|bmp|flac|gif|hei[cf]|jpe?g|m4[av]|mkv|mov|mp[34]|mpe?g|og[agv]|opus|png|tiff?|wav|web[mp])$)/i;

/** Whether a tap of the writer is enough to send this file. */
export const canBeSent = (url: unknown): url is string =>
	isOnPhone(url) && (allowed.has(url) || MEDIA.test(url));

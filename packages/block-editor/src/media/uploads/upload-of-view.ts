import { useRegistry } from '@veltrane/data/react';
import {
	type MediaId,
	type MediaUploadPayload,
	readMediaId,
	requestImageFailedRetryDialog,
	requestImageUploadCancelDialog,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { isOnPhone } from '@veltrane/url';
import { useSyncExternalStore } from 'react';
import { store } from '../../store';
import { noteAsked, sendFile, watchUploads } from './ledger';
import { getLocalFiles } from './local-files';
import { mediumOf } from './medium';
import { allowed, knowByAddress, fileOf, isForgotten, uploads } from './phone-files';
import { type PhoneFile, type UploadState, isLoose } from './upload';

type OptionalId = MediaId | null | undefined;
type OptionalURL = string | null | undefined;

/** The file that media are until the site has them; of a picture of the site, nothing can be told by its id. */
export function findFile(id: OptionalId, url: OptionalURL): PhoneFile | undefined {
	if (!url) return id ? uploads.get(readMediaId(id)) : undefined;
	const { file } = mediumOf({ id, url });
	return file && fileOf(file);
}

/**
 * Whether a report of the host is about a view's media. Without an address, only the id can tell. With one, the host may
 * have given the id to another file since the view was drawn.
 */
export const isAbout = (report: MediaUploadPayload, id: OptionalId, url: OptionalURL): boolean =>
	report.mediaId === (url ? findFile(id, url)?.upload.id : id && readMediaId(id));

/** How the upload of a block's media stands, also when it began before the view was there. */
export const readUploadState = (id: OptionalId, url: OptionalURL): UploadState =>
	findFile(id, url)?.upload.shown ?? 'idle';

export const useUploadState = (id: OptionalId, url: OptionalURL): UploadState =>
	useSyncExternalStore(watchUploads, () => readUploadState(id, url));

/** How the files of a block stand: on their way, or as the first does that has stopped. */
export function useUploadOfBlock(clientId: string): UploadState {
	const { getBlockAttributes } = useRegistry().select(store);
	return useSyncExternalStore(watchUploads, () => {
		const states = getLocalFiles(getBlockAttributes(clientId) ?? {}).map(({ id, url }) =>
			readUploadState(id, url),
		);
		return states.find((state) => state === 'uploading') ?? states.find(hasStopped) ?? 'idle';
	});
}

export const hasStopped = (state: UploadState): boolean =>
	state !== 'idle' && state !== 'uploading';

/** Why an upload has stopped, and what can be done about it. */
export function explainStop(state: UploadState): string {
	if (state === 'paused') return __('Waiting for connection');
	return state === 'unsent'
		? __('Not on your site yet.\nTap to upload.')
		: __('Failed to insert media.\nTap for more info.');
}

/** Has the host ask the writer what is to become of an upload. Only then may it take the file out of the post. */
export function askAboutUpload(mediaId: MediaId, isStopped: boolean): void {
	const id = readMediaId(mediaId);
	const file = uploads.get(id);
	if (file) noteAsked(file);
	(isStopped ? requestImageFailedRetryDialog : requestImageUploadCancelDialog)(id);
}

/** What people can see or hear before they send it. Android's gallery gives its files no names. */
const MEDIA =
	/^(?:ph:|content:\/\/media\/[^?#]*\/(?:audio|images|video)\/|[^?#]*\.(?:3gp|aac|avif|bmp|flac|gif|hei[cf]|jpe?g|m4[av]|mkv|mov|mp[34]|mpe?g|og[agv]|opus|png|tiff?|wav|web[mp])$)/i;

/** Whether a tap of the writer is enough to send this file. */
export const canBeSent = (url: unknown): url is string =>
	isOnPhone(url) && (allowed.has(url) || MEDIA.test(url));

/**
 * Has the host offer to stop a running upload or to try a stopped one again, and sends a file that waited for that;
 * false for media of the site, and for what nobody can tell by its looks.
 */
export function offerUploadOptions(id: OptionalId, url: OptionalURL): boolean {
	const file = url ? findFile(id, url) : undefined;
	if (file && !isLoose(file.upload) && !isForgotten(file)) {
		askAboutUpload(file.upload.id, file.upload.shown !== 'uploading');
	} else if (file && canBeSent(url)) {
		const { id: former } = file.upload;
		sendFile(isForgotten(file) ? knowByAddress(file, { id: former, url }) : file);
	} else {
		return false;
	}
	return true;
}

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

/**
 * Returns the file on the phone that a view shows. Returns undefined if the address is on the site, even if
 * the host uses the same id for a file.
 */
export function findFile(id: OptionalId, url: OptionalURL): PhoneFile | undefined {
	if (!url) return id ? uploads.get(readMediaId(id)) : undefined;
	const { file } = mediumOf({ id, url });
	return file && fileOf(file);
}

/**
 * Whether a report of the host is about the medium of a view. Without an address, the ids are compared. With
 * an address, the file is looked up, because the host may have given the view's id to another file since the
 * last render.
 */
export const isAbout = (report: MediaUploadPayload, id: OptionalId, url: OptionalURL): boolean =>
	report.mediaId === (url ? findFile(id, url)?.upload.id : id && readMediaId(id));

/** Returns the state of a medium's upload, even if the upload began before the view was mounted. */
export const readUploadState = (id: OptionalId, url: OptionalURL): UploadState =>
	findFile(id, url)?.upload.shown ?? 'idle';

export const useUploadState = (id: OptionalId, url: OptionalURL): UploadState =>
	useSyncExternalStore(watchUploads, () => readUploadState(id, url));

/**
 * Returns one upload state for all files of a block: "uploading" if any of them is being uploaded, otherwise
 * the state of the first one that has stopped.
 */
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

/** Returns a text that tells the user why an upload has stopped and what to do. */
export function explainStop(state: UploadState): string {
	if (state === 'paused') return __('Waiting for connection');
	return state === 'unsent'
		? __('Not on your site yet.\nTap to upload.')
		: __('Failed to insert media.\nTap for more info.');
}

/**
 * Makes the host ask the user what to do with an upload. If the user gives up the file, the host reports
 * this, and the file is removed from the post. For a file in the stage 'stored', such a report doesn't count
 * until the user was asked.
 */
export function askAboutUpload(mediaId: MediaId, isStopped: boolean): void {
	const id = readMediaId(mediaId);
	const file = uploads.get(id);
	if (file) noteAsked(file);
	(isStopped ? requestImageFailedRetryDialog : requestImageUploadCancelDialog)(id);
}

/**
 * Matches the addresses of pictures, videos and audio files, which the user can see or hear before uploading
 * them. In Android's gallery, files have no names, so they are recognised by their path.
 */
const MEDIA =
	/^(?:ph:|content:\/\/media\/[^?#]*\/(?:audio|images|video)\/|[^?#]*\.(?:3gp|aac|avif|bmp|flac|gif|hei[cf]|jpe?g|m4[av]|mkv|mov|mp[34]|mpe?g|og[agv]|opus|png|tiff?|wav|web[mp])$)/i;

/** Whether a file may be uploaded as soon as the user taps it. */
export const canBeSent = (url: unknown): url is string =>
	isOnPhone(url) && (allowed.has(url) || MEDIA.test(url));

/**
 * Makes the host offer to stop a running upload or to retry a stopped one. Uploads a file that was waiting
 * for a tap. Returns false for media of the site, and for files that aren't media, which the user can't check
 * before the upload.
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

import { useRegistry } from '@veltrane/data/react';
import {
	type MediaId,
	readMediaId,
	requestImageFailedRetryDialog,
	requestImageUploadCancelDialog,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { useSyncExternalStore } from 'react';
import { store } from '../../store';
import { isLost } from './imports';
import { allowUpload, canBeSent, getStanding } from './known-files';
import { type UploadState, getUploadState, isNamesake, noteAsked, watchUploads } from './ledger';
import { getLocalFiles } from './local-files';
import { mediumOf } from './medium';

type OptionalId = MediaId | null | undefined;
type OptionalURL = string | null | undefined;

/** The id under which the host sends this media; a picture of the site, or a file of before, may have the same. */
export function getUploadId(id: OptionalId, url: OptionalURL): MediaId | undefined {
	if (!url) return id ? readMediaId(id) : undefined;
	const { file } = mediumOf({ id, url });
	return file && !isNamesake(file) ? file.id : undefined;
}

/** How the upload of a block's media stands, also when it began before the view was there. */
export function readUploadState(id: OptionalId, url: OptionalURL): UploadState {
	const { file } = mediumOf({ id, url });
	if (file && isLost(file)) {
		return getStanding(file);
	}
	const uploadId = getUploadId(id, url);
	return uploadId ? getUploadState(uploadId) : 'idle';
}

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
	noteAsked(id);
	(isStopped ? requestImageFailedRetryDialog : requestImageUploadCancelDialog)(id);
}

/**
 * Has the host offer to stop a running upload or to try a stopped one again, and sends a file that waited for that;
 * false for media of the site, and for what nobody can tell by its looks.
 */
export function offerUploadOptions(id: OptionalId, url: OptionalURL): boolean {
	const uploadId = url ? getUploadId(id, url) : undefined;
	if (uploadId) {
		askAboutUpload(uploadId, getUploadState(uploadId) !== 'uploading');
	} else if (canBeSent(url)) {
		allowUpload(url);
	} else {
		return false;
	}
	return true;
}

import { useRegistry } from '@veltrane/data/react';
import {
	type MediaId,
	readMediaId,
	requestImageFailedRetryDialog,
	requestImageUploadCancelDialog,
} from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';
import { useCallback, useSyncExternalStore } from 'react';
import { store } from '../../store';
import { isUnsent, knowFile, watchKnownFiles } from './known-files';
import {
	type UploadState,
	getUploadProgress,
	getUploadState,
	watchUpload,
	watchUploads,
} from './ledger';
import { getLocalFiles } from './local-files';

type OptionalId = MediaId | null | undefined;
type OptionalURL = string | null | undefined;

/** The id under which the host sends this media; a picture of the site may have the same number. */
export const getUploadId = (id: OptionalId, url: OptionalURL): MediaId | undefined =>
	id && (!url || isOnPhone(url)) ? readMediaId(id) : undefined;

function useLedger<Value>(id: MediaId | undefined, read: (id: MediaId) => Value, without: Value) {
	const subscribe = useCallback(
		(changed: () => void) => (id ? watchUpload(id, changed) : () => {}),
		[id],
	);
	return useSyncExternalStore(subscribe, () => (id ? read(id) : without));
}

/** How the upload of a block's media stands, also when it began before the view was there. */
export function useUploadState(id: OptionalId, url: OptionalURL): UploadState | 'unsent' {
	const state = useLedger(getUploadId(id, url), getUploadState, 'idle');
	return useSyncExternalStore(watchKnownFiles, () => isUnsent(id, url)) ? 'unsent' : state;
}

/** Whether a file of the block is on its way to the site. */
export function useIsUploading(clientId: string): boolean {
	const { getBlockAttributes } = useRegistry().select(store);
	return useSyncExternalStore(watchUploads, () =>
		getLocalFiles(getBlockAttributes(clientId) ?? {}).some(
			({ id }) => getUploadState(id) === 'uploading',
		),
	);
}

export const useUploadProgress = (id: MediaId | undefined): number =>
	useLedger(id, getUploadProgress, 0);

/**
 * Has the host offer to stop a running upload or to try a stopped one again, and sends a picture that waited for
 * that; false for media of the site.
 */
export function offerUploadOptions(id: OptionalId, url: OptionalURL): boolean {
	if (url && isUnsent(id, url)) {
		knowFile(url);
		return true;
	}
	const uploadId = url ? getUploadId(id, url) : undefined;
	if (!uploadId) {
		return false;
	}
	if (getUploadState(uploadId) === 'uploading') {
		requestImageUploadCancelDialog(uploadId);
	} else {
		requestImageFailedRetryDialog(uploadId);
	}
	return true;
}

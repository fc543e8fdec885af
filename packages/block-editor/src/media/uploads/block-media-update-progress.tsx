import { useEvent } from '@veltrane/compose';
import {
	type MediaSavePayload,
	type MediaUploadPayload,
	subscribeMediaSave,
	subscribeMediaUpload,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useEffect, useState } from 'react';
import { ProgressFrame } from './progress-frame';
import {
	MEDIA_SAVE_FINAL_STATE_RESULT,
	MEDIA_SAVE_MEDIAID_CHANGED,
	MEDIA_SAVE_STATE_FAILED,
	MEDIA_SAVE_STATE_RESET,
	MEDIA_SAVE_STATE_SAVING,
	MEDIA_SAVE_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
} from './upload-states';

type Report = MediaUploadPayload | MediaSavePayload;

const NOTHING = {
	isUploadInProgress: false,
	isUploadFailed: false,
	isSaveInProgress: false,
	isSaveFailed: false,
};
type Flags = typeof NOTHING;

const LISTENERS = {
	[MEDIA_UPLOAD_STATE_UPLOADING]: 'onUpdateMediaUploadProgress',
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: 'onFinishMediaUploadWithSuccess',
	[MEDIA_UPLOAD_STATE_FAILED]: 'onFinishMediaUploadWithFailure',
	[MEDIA_UPLOAD_STATE_RESET]: 'onMediaUploadStateReset',
	[MEDIA_SAVE_STATE_SAVING]: 'onUpdateMediaSaveProgress',
	[MEDIA_SAVE_STATE_SUCCEEDED]: 'onFinishMediaSaveWithSuccess',
	[MEDIA_SAVE_STATE_FAILED]: 'onFinishMediaSaveWithFailure',
	[MEDIA_SAVE_STATE_RESET]: 'onMediaSaveStateReset',
	[MEDIA_SAVE_FINAL_STATE_RESULT]: 'onFinalSaveResult',
	[MEDIA_SAVE_MEDIAID_CHANGED]: 'onMediaIdChanged',
} as const;

type KnownState = keyof typeof LISTENERS;

/** The flags that change with each state that the host reports. Flags that aren't listed stay the same. */
const CHANGES: Readonly<Record<KnownState, Partial<Flags>>> = {
	[MEDIA_UPLOAD_STATE_UPLOADING]: { ...NOTHING, isUploadInProgress: true },
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: { isUploadInProgress: false, isSaveInProgress: false },
	[MEDIA_UPLOAD_STATE_FAILED]: { isUploadInProgress: false, isUploadFailed: true },
	[MEDIA_UPLOAD_STATE_RESET]: { isUploadInProgress: false, isUploadFailed: false },
	[MEDIA_SAVE_STATE_SAVING]: { ...NOTHING, isSaveInProgress: true },
	[MEDIA_SAVE_STATE_SUCCEEDED]: { isSaveInProgress: false },
	[MEDIA_SAVE_STATE_FAILED]: { isSaveInProgress: false, isSaveFailed: true },
	[MEDIA_SAVE_STATE_RESET]: { isSaveInProgress: false, isSaveFailed: false },
	[MEDIA_SAVE_FINAL_STATE_RESULT]: NOTHING,
	[MEDIA_SAVE_MEDIAID_CHANGED]: NOTHING,
};

const WITH_PROGRESS: readonly number[] = [
	MEDIA_UPLOAD_STATE_UPLOADING,
	MEDIA_SAVE_STATE_SAVING,
	MEDIA_SAVE_FINAL_STATE_RESULT,
];

type Listeners = { [Name in (typeof LISTENERS)[KnownState]]?: (report: Report) => void };

interface BlockMediaUpdateProgressProps extends Listeners {
	mediaFiles?: readonly { id: string }[];
	renderContent?: (update: Flags & { retryMessage: string }) => ReactNode;
}

const isKnown = (state: number | undefined): state is KnownState =>
	state !== undefined && state in LISTENERS;

/**
 * Shows the progress of several files of a block, while the host saves them on the phone and uploads them to
 * the site.
 */
export function BlockMediaUpdateProgress({
	mediaFiles = [],
	renderContent,
	...listeners
}: BlockMediaUpdateProgressProps): ReactNode {
	const [{ progress, ...flags }, update] = useState({ ...NOTHING, progress: 0 });
	const receive = useEvent((report: Report) => {
		const { mediaId, state } = report;
		if (!isKnown(state) || !mediaFiles.some(({ id }) => id === String(mediaId))) {
			return;
		}
		update((former) => ({
			...former,
			...CHANGES[state],
			...(state === MEDIA_SAVE_FINAL_STATE_RESULT && {
				isSaveFailed: !(report as MediaSavePayload).success,
			}),
			...(WITH_PROGRESS.includes(state) && { progress: report.progress ?? 0 }),
		}));
		listeners[LISTENERS[state]]?.(report);
	});
	useEffect(() => {
		const subscriptions = [subscribeMediaUpload(receive), subscribeMediaSave(receive)];
		return () => subscriptions.forEach((subscription) => subscription.remove());
	}, [receive]);

	const isBusy = flags.isUploadInProgress || flags.isSaveInProgress;
	return (
		<ProgressFrame progress={isBusy ? progress : undefined}>
			{renderContent?.({
				...flags,
				retryMessage: flags.isUploadFailed
					? __('Failed to upload files.\nPlease tap for options.')
					: __('Failed to save files.\nPlease tap for options.'),
			})}
		</ProgressFrame>
	);
}

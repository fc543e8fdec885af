import { useEvent } from '@veltrane/compose';
import type { MediaId, MediaUploadPayload } from '@veltrane/host';
import { type ReactNode, useEffect, useSyncExternalStore } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { watchUploads } from './ledger';
import { ProgressFrame } from './progress-frame';
import { explainStop, findFile, isAbout, useUploadState } from './upload-of-view';
import {
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_IDLE,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
} from './upload-states';

/**
 * The name of the listener that is called for each state. A report in the idle state only brings a thumbnail.
 */
const LISTENERS = {
	[MEDIA_UPLOAD_STATE_IDLE]: 'onUpdateMediaProgress',
	[MEDIA_UPLOAD_STATE_UPLOADING]: 'onUpdateMediaProgress',
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: 'onFinishMediaUploadWithSuccess',
	[MEDIA_UPLOAD_STATE_FAILED]: 'onFinishMediaUploadWithFailure',
	[MEDIA_UPLOAD_STATE_PAUSED]: 'onFinishMediaUploadWithFailure',
	[MEDIA_UPLOAD_STATE_RESET]: 'onMediaUploadStateReset',
} as const;

type ReportedState = keyof typeof LISTENERS;
type Listeners = {
	[Name in (typeof LISTENERS)[ReportedState]]?: (report: MediaUploadPayload) => void;
};

interface ShownUpload {
	isUploadPaused: boolean;
	isUploadInProgress: boolean;
	isUploadFailed: boolean;
	/** Tells the user why the upload has stopped. */
	retryMessage: string;
}

export interface MediaUploadProgressProps extends Listeners {
	mediaId?: MediaId | null;
	/** The address of the medium. If the medium is on the site already, no upload is shown. */
	coverUrl?: string | null;
	/** Whether the block shows a paused upload differently from a failed one. */
	enablePausedUploads?: boolean;
	renderContent?: (upload: ShownUpload) => ReactNode;
	containerStyle?: StyleProp<ViewStyle>;
	progressBarStyle?: StyleProp<ViewStyle>;
	spinnerStyle?: StyleProp<ViewStyle>;
}

/**
 * Shows the progress of the upload in a block. The listeners are only called while this component is mounted,
 * so a block must not rely on them for the medium's id and address on the site: `followUploads` writes these
 * into the block.
 */
export function MediaUploadProgress({
	mediaId,
	coverUrl,
	enablePausedUploads = false,
	renderContent,
	containerStyle,
	progressBarStyle,
	spinnerStyle,
	...listeners
}: MediaUploadProgressProps): ReactNode {
	const state = useUploadState(mediaId, coverUrl);
	const progress = useSyncExternalStore(watchUploads, () => {
		const upload = findFile(mediaId, coverUrl)?.upload;
		return upload && 'progress' in upload ? upload.progress : 0;
	});
	const receive = useEvent((report?: MediaUploadPayload) => {
		if (report && isAbout(report, mediaId, coverUrl)) {
			listeners[LISTENERS[(report.state ?? MEDIA_UPLOAD_STATE_IDLE) as ReportedState]]?.(report);
		}
	});
	useEffect(() => watchUploads(receive), [receive]);

	const isUploadPaused = state === 'paused' && enablePausedUploads;
	const isUploadInProgress = state === 'uploading' || isUploadPaused;
	return (
		<ProgressFrame
			progress={isUploadInProgress ? progress : undefined}
			style={containerStyle}
			stripStyle={progressBarStyle}
			spinnerStyle={spinnerStyle}
		>
			{renderContent?.({
				isUploadPaused,
				isUploadInProgress,
				isUploadFailed: state !== 'idle' && !isUploadInProgress,
				retryMessage: explainStop(state === 'paused' && !isUploadPaused ? 'failed' : state),
			})}
		</ProgressFrame>
	);
}

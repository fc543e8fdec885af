import type { MediaUploadPayload } from '@veltrane/host';

// What the host calls the states of uploads.
export const MEDIA_UPLOAD_STATE_IDLE = 0;
export const MEDIA_UPLOAD_STATE_UPLOADING = 1;
export const MEDIA_UPLOAD_STATE_SUCCEEDED = 2;
export const MEDIA_UPLOAD_STATE_FAILED = 3;
export const MEDIA_UPLOAD_STATE_RESET = 4;
export const MEDIA_UPLOAD_STATE_PAUSED = 11;

// And those of media that it saves on the phone.
export const MEDIA_SAVE_STATE_SAVING = 5;
export const MEDIA_SAVE_STATE_SUCCEEDED = 6;
export const MEDIA_SAVE_STATE_FAILED = 7;
export const MEDIA_SAVE_STATE_RESET = 8;
export const MEDIA_SAVE_FINAL_STATE_RESULT = 9;
export const MEDIA_SAVE_MEDIAID_CHANGED = 10;

type ReportHandler = (report: MediaUploadPayload) => void;

/** What a block wants to hear of its upload. */
export interface UploadListeners {
	/** Also hears of thumbnails. */
	onUpdateMediaProgress?: ReportHandler;
	onFinishMediaUploadWithSuccess?: ReportHandler;
	/** Also hears of pauses. */
	onFinishMediaUploadWithFailure?: ReportHandler;
	onMediaUploadStateReset?: ReportHandler;
}

/** What is known of an upload. A paused one is still in progress. */
export interface UploadStatus {
	state: number;
	/** From 0 to 1. */
	progress: number;
	isInProgress: boolean;
	isFailed: boolean;
}

export const IDLE: UploadStatus = {
	state: MEDIA_UPLOAD_STATE_IDLE,
	progress: 0,
	isInProgress: false,
	isFailed: false,
};

interface Turn {
	isInProgress: boolean;
	isFailed: boolean;
	listener: keyof UploadListeners;
}

const failure: Turn = {
	isInProgress: false,
	isFailed: true,
	listener: 'onFinishMediaUploadWithFailure',
};

const turns: Readonly<Record<number, Turn>> = {
	[MEDIA_UPLOAD_STATE_UPLOADING]: {
		isInProgress: true,
		isFailed: false,
		listener: 'onUpdateMediaProgress',
	},
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: {
		isInProgress: false,
		isFailed: false,
		listener: 'onFinishMediaUploadWithSuccess',
	},
	[MEDIA_UPLOAD_STATE_FAILED]: failure,
	[MEDIA_UPLOAD_STATE_RESET]: {
		isInProgress: false,
		isFailed: false,
		listener: 'onMediaUploadStateReset',
	},
	[MEDIA_UPLOAD_STATE_PAUSED]: { ...failure, isInProgress: true, isFailed: false },
};

/** What a report makes of an upload, and who is to hear of it; nothing for one that says nothing new. */
export function readReport(
	status: UploadStatus,
	{ state = MEDIA_UPLOAD_STATE_IDLE, progress, mediaUrl }: MediaUploadPayload,
	arePausesKnown: boolean,
): { status: UploadStatus; listener: keyof UploadListeners } | undefined {
	if (state === MEDIA_UPLOAD_STATE_IDLE) {
		return mediaUrl ? { status, listener: 'onUpdateMediaProgress' } : undefined;
	}
	const turn = state === MEDIA_UPLOAD_STATE_PAUSED && !arePausesKnown ? failure : turns[state];
	if (!turn || (state === status.state && progress === status.progress)) {
		return undefined;
	}
	const { listener, ...flags } = turn;
	const isUploading = state === MEDIA_UPLOAD_STATE_UPLOADING;
	return {
		status: { state, progress: (isUploading && progress) || status.progress, ...flags },
		listener,
	};
}

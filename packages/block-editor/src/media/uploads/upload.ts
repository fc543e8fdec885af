/** A file of the phone, how its upload stands, and what the host's words make of that. */
import type { MediaId, MediaUploadPayload } from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';
import {
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
} from './upload-states';

/** What a view shows of an upload: nothing before the host has said a word of it, and after its last. */
export type UploadState = 'idle' | 'uploading' | 'paused' | 'failed' | 'unsent';

/** The host has yet to take it on: anew if there is an id, by which it was told to stop. */
type LooseUpload =
	/** Asked for as soon as a post holds it, or once the writer taps it. */
	| { stage: 'loose'; shown: 'uploading' | 'unsent' | 'failed'; id?: MediaId }
	/** The answer stands for it as long as the same post is open. */
	| { stage: 'asked'; shown: 'uploading'; id?: MediaId; answer?: PhoneFile };

/** The host knows it by its id. */
type TakenUpload = {
	id: MediaId;
	stage: /** In a stored post, and not running since that was opened, nor was the writer asked about it. */
		| 'stored'
		/** The host has it in hand, and may say that the writer gave it up. */
		| 'sending'
		/** The editor had the host stop. */
		| 'cancelled';
} & (
	| { shown: 'idle' | 'unsent' | 'failed' }
	/** The progress goes from 0 to 1. */
	| { shown: 'uploading' | 'paused'; progress: number }
);

interface EndedUpload {
	stage: 'sent' | 'given up';
	shown: 'idle';
	id: MediaId;
	/** The host's last word of it. */
	end: MediaUploadPayload;
}

export type Upload = LooseUpload | TakenUpload | EndedUpload;

export interface PhoneFile {
	/** Its own address first, and then those of its thumbnails. */
	urls: Set<string>;
	/** Replaced with each new stage: who has asked about one can tell whether that still stands. */
	upload: Upload;
	/** The post that was open when the host handed it over, or first spoke of it. */
	post: number;
	/**
	 * No post is known to hold this file: the host is told to stop at its next report on it. Kept apart from the stage, as
	 * a file that comes back goes on in the stage that it had.
	 */
	isUnwanted?: boolean;
}

export const isLoose = (upload: Upload): upload is LooseUpload =>
	upload.stage === 'loose' || upload.stage === 'asked';

export const isTaken = (upload: Upload): upload is TakenUpload =>
	!isLoose(upload) && !('end' in upload);

/** Whether the host has yet to say its first word of an upload. */
export const isAwaited = (upload: Upload): upload is TakenUpload & { shown: 'idle' | 'unsent' } =>
	isTaken(upload) && (upload.shown === 'idle' || upload.shown === 'unsent');

export const taken = (
	id: MediaId,
	stage: TakenUpload['stage'] = 'stored',
	shown: 'idle' | 'failed' = 'idle',
): TakenUpload => ({ stage, shown, id });

export const isSuccess = ({ state }: MediaUploadPayload): boolean =>
	state === MEDIA_UPLOAD_STATE_SUCCEEDED;

export const isEnd = (report: MediaUploadPayload): boolean =>
	isSuccess(report) || report.state === MEDIA_UPLOAD_STATE_RESET;

/** What is shown of an upload after each word of the host that doesn't end it. */
export const SHOWN: Readonly<Record<number, 'uploading' | 'paused' | 'failed'>> = {
	[MEDIA_UPLOAD_STATE_UPLOADING]: 'uploading',
	[MEDIA_UPLOAD_STATE_PAUSED]: 'paused',
	[MEDIA_UPLOAD_STATE_FAILED]: 'failed',
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: 'failed',
	[MEDIA_UPLOAD_STATE_RESET]: 'failed',
};

/** What a word of the host makes of an upload: the same if it is no news. */
export function getNext(upload: Upload, report: MediaUploadPayload): Upload {
	const { mediaId: id, mediaUrl, metadata, state = 0 } = report;
	// The phone's file is all that there is of media whose place on the site nobody tells.
	const hasPlace =
		(mediaUrl && !isOnPhone(mediaUrl)) || Object.values(metadata ?? {}).some(Boolean);
	if (isSuccess(report) && hasPlace && upload.stage !== 'sent') {
		return { stage: 'sent', shown: 'idle', id, end: report };
	}
	// A late reset takes no file off the site, nor one away that the host is to take on anew.
	if (!isTaken(upload)) return upload;
	// Only what the host has in hand can be given up.
	if (state === MEDIA_UPLOAD_STATE_RESET && upload.stage === 'sending') {
		return { stage: 'given up', shown: 'idle', id, end: report };
	}
	const shown = SHOWN[state]!;
	if (shown === 'failed') {
		return upload.shown === shown ? upload : taken(upload.id, upload.stage, shown);
	}
	const former = 'progress' in upload ? upload.progress : 0;
	const progress = (shown === 'uploading' ? report.progress : undefined) ?? former;
	if (shown === upload.shown && progress === former) return upload;
	// Progress may cross a cancel on its way.
	const isBegun = shown === 'uploading' && upload.stage === 'stored';
	return { id: upload.id, stage: isBegun ? 'sending' : upload.stage, shown, progress };
}

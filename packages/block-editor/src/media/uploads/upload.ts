/** A file on the phone, the state of its upload, and how the host's reports change this state. */
import type { MediaId, MediaUploadPayload } from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';
import {
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
} from './upload-states';

/**
 * The state of an upload as views show it. It's 'idle' before the host's first report about the upload and
 * after the last one.
 */
export type UploadState = 'idle' | 'uploading' | 'paused' | 'failed' | 'unsent';

/**
 * The host has yet to take on the file. If there is an `id`, the host had taken on the file before, and was
 * told to stop its upload.
 */
type LooseUpload =
	/**
	 * If `shown` is 'uploading', the host is asked to take on the file as soon as the post contains it.
	 * Otherwise, the user has to tap the file first.
	 */
	| { stage: 'loose'; shown: 'uploading' | 'unsent' | 'failed'; id?: MediaId }
	/**
	 * The host has been asked to take on the file. `answer` is the file that the host has returned, which is
	 * used instead as long as the same post is open.
	 */
	| { stage: 'asked'; shown: 'uploading'; id?: MediaId; answer?: PhoneFile };

/** The host has taken on the file, and knows it by its `id`. */
type TakenUpload = {
	id: MediaId;
	stage: /** The file is in a stored post. Its upload isn't running, and the user wasn't asked about it yet. */
		| 'stored'
		/** The host is working on the upload, and may report that the user has given up the file. */
		| 'sending'
		/** The editor has told the host to stop the upload. */
		| 'cancelled';
} & (
	| { shown: 'idle' | 'unsent' | 'failed' }
	/** `progress` goes from 0 to 1. */
	| { shown: 'uploading' | 'paused'; progress: number }
);

interface EndedUpload {
	stage: 'sent' | 'given up';
	shown: 'idle';
	id: MediaId;
	/** The host's final report about the file. */
	end: MediaUploadPayload;
}

export type Upload = LooseUpload | TakenUpload | EndedUpload;

export interface PhoneFile {
	/** The address of the file itself, followed by those of its thumbnails. */
	urls: Set<string>;
	/**
	 * A new object for each new state. So when an answer arrives, the code that asked can tell whether the
	 * state is still the same.
	 */
	upload: Upload;
	/** The number of the post that was open when the host handed over the file or first reported about it. */
	post: number;
	/**
	 * Whether no post is known to contain the file. If so, the host is told to stop the upload at its next
	 * report about the file. This isn't a stage of `upload`, because a file that comes back continues in its
	 * former stage.
	 */
	isUnwanted?: boolean;
}

export const isLoose = (upload: Upload): upload is LooseUpload =>
	upload.stage === 'loose' || upload.stage === 'asked';

export const isTaken = (upload: Upload): upload is TakenUpload =>
	!isLoose(upload) && !('end' in upload);

/** Whether the host has taken on a file but not reported anything about its upload yet. */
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

/**
 * What views show of an upload after a report with the given state, unless the report ends the upload. An
 * upload can end only in some stages (see `getNext`): otherwise, success and reset are shown as failures.
 */
export const SHOWN: Readonly<Record<number, 'uploading' | 'paused' | 'failed'>> = {
	[MEDIA_UPLOAD_STATE_UPLOADING]: 'uploading',
	[MEDIA_UPLOAD_STATE_PAUSED]: 'paused',
	[MEDIA_UPLOAD_STATE_FAILED]: 'failed',
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: 'failed',
	[MEDIA_UPLOAD_STATE_RESET]: 'failed',
};

/** Returns the upload after a report of the host. If the report changes nothing, returns the same object. */
export function getNext(upload: Upload, report: MediaUploadPayload): Upload {
	const { mediaId: id, mediaUrl, metadata, state = 0 } = report;
	// If the host doesn't tell where the file is on the site, the upload isn't a success: the address on the
	// phone must stay in the post, as there is no other.
	const hasPlace =
		(mediaUrl && !isOnPhone(mediaUrl)) || Object.values(metadata ?? {}).some(Boolean);
	if (isSuccess(report) && hasPlace && upload.stage !== 'sent') {
		return { stage: 'sent', shown: 'idle', id, end: report };
	}
	// If the file is on the site already, a late reset must not remove it from the post. Nor must it do so
	// while the host still has to take on the file again.
	if (!isTaken(upload)) return upload;
	// A reset means that the user has given up the file. This only counts while the host is working on the
	// upload.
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
	// A cancelled upload stays cancelled, as the host may have sent this progress before it received the
	// cancellation.
	const isBegun = shown === 'uploading' && upload.stage === 'stored';
	return { id: upload.id, stage: isBegun ? 'sending' : upload.stage, shown, progress };
}

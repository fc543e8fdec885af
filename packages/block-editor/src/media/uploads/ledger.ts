/** How the uploads of files stand: what the host says of them, and what it is told. */
import { speak } from '@veltrane/a11y';
import {
	type MediaUploadPayload,
	requestMediaImport,
	subscribeMediaUpload,
	watchFilesOfHost,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { isOnPhone } from '@veltrane/url';
import {
	type PhoneFile,
	type Stage,
	type UploadState,
	addName,
	allowed,
	beginAnew,
	beginUpload,
	fileOf,
	getOwnAddress,
	isAwaited,
	takeFromHost,
	uploads,
} from './phone-files';
import {
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
} from './upload-states';

watchFilesOfHost(takeFromHost);

/** Hears what the host says that is new; without a report, something else has changed in how files stand. */
type Listener = (report?: MediaUploadPayload) => void;
const listeners = new Set<Listener>();
const tell: Listener = (report) => listeners.forEach((listener) => listener(report));

/** What is shown of an upload after each word of the host. */
const SHOWN: Readonly<Record<number, UploadState>> = {
	[MEDIA_UPLOAD_STATE_UPLOADING]: 'uploading',
	[MEDIA_UPLOAD_STATE_PAUSED]: 'paused',
	[MEDIA_UPLOAD_STATE_FAILED]: 'failed',
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: 'idle',
	[MEDIA_UPLOAD_STATE_RESET]: 'idle',
};

export const isSuccess = ({ state }: MediaUploadPayload): boolean =>
	state === MEDIA_UPLOAD_STATE_SUCCEEDED;

export const isEnd = ({ state = 0 }: MediaUploadPayload): boolean => SHOWN[state] === 'idle';

/** Whether what the host calls an end is a mere failure. */
function isFailure(report: MediaUploadPayload, stage: Stage): boolean {
	const { mediaUrl, metadata } = report;
	// The phone's file is all that there is of media whose place on the site nobody tells.
	if (isSuccess(report)) {
		return !(mediaUrl && !isOnPhone(mediaUrl)) && !Object.values(metadata ?? {}).some(Boolean);
	}
	// Only what it has in hand can be given up.
	return isEnd(report) && (stage === 'stored' || stage === 'cancelled');
}

function getNextStage(stage: Stage, report: MediaUploadPayload): Stage {
	if (isSuccess(report)) return 'sent';
	// A late reset takes no file off the site, and progress may cross a cancel on its way.
	if (isEnd(report)) return stage === 'sending' ? 'given up' : stage;
	return stage === 'stored' && report.state === MEDIA_UPLOAD_STATE_UPLOADING ? 'sending' : stage;
}

function note(report: MediaUploadPayload): void {
	const { mediaId, mediaUrl, state = 0 } = report;
	const known = uploads.get(mediaId);
	// A thumbnail comes alone or with the progress. It is no name for a file that the host has yet to hand over.
	if (mediaUrl && known?.urls.size) addName(known, { id: mediaId, url: mediaUrl });
	const shown = SHOWN[state];
	if (!shown) {
		if (!state && mediaUrl) tell(report);
		return;
	}
	// After its last word of one upload, any but that is of another.
	const upload = known && (!known.end || isEnd(report)) ? known : beginUpload(mediaId);
	if (isFailure(report, upload.stage)) {
		return note({ ...report, state: MEDIA_UPLOAD_STATE_FAILED });
	}
	const stage = getNextStage(upload.stage, report);
	const progress = (shown === 'uploading' ? report.progress : undefined) ?? upload.progress;
	if (stage !== upload.stage || shown !== upload.shown || progress !== upload.progress) {
		Object.assign(upload, { stage, shown, progress }, isEnd(report) && { end: report });
		tell(report);
	}
}

/** One who only hears would come upon a failure by chance. */
const sayFailure = () => speak(__('Failed to insert media.\nTap for more info.'), 'assertive');

let isAnyUploading = false;

/** Tells one who only hears what a bar over the media shows: of several files once. */
function say({ state }: Partial<MediaUploadPayload> = {}): void {
	const wasAnyUploading = isAnyUploading;
	isAnyUploading = [...uploads.values()].some(({ shown }) => shown === 'uploading');
	if (state === MEDIA_UPLOAD_STATE_FAILED) {
		sayFailure();
	} else if (isAnyUploading) {
		if (!wasAnyUploading) speak(__('Uploading…'));
	} else if (state === MEDIA_UPLOAD_STATE_SUCCEEDED) {
		speak(__('Upload complete'));
	}
}

export function watchUploads(listener: Listener): () => void {
	if (listeners.size === 0) {
		// From now on for good.
		listeners.add(say);
		subscribeMediaUpload(note);
	}
	listeners.add(listener);
	return () => void listeners.delete(listener);
}

/** Has a file sent to the site that the host has yet to take on: the writer has tapped it. */
export function sendFile(file: PhoneFile): void {
	allowed.add(getOwnAddress(file));
	if (file.stage === 'loose') file.shown = 'uploading';
	tell();
}

/** Has the host take on a file that came with a paste, that undo brought back or that the writer chose to send. */
export function takeOn(file: PhoneFile): void {
	if (file.stage !== 'loose' || file.shown !== 'uploading') return;
	file.stage = 'asked';
	requestMediaImport(getOwnAddress(file), (id, url) => {
		if (!id || !url) {
			// One that it knows by an id can be tried again as that.
			Object.assign(file, { stage: file.id ? 'stored' : 'loose', shown: 'failed' });
			sayFailure();
		} else if (isOnPhone(url)) {
			file.heir = fileOf({ id, url });
			file.heir.isUnwanted = true;
		} else {
			const end = {
				mediaId: id,
				state: MEDIA_UPLOAD_STATE_SUCCEEDED,
				mediaServerId: id,
				mediaUrl: url,
			};
			Object.assign(file, { stage: 'sent', shown: 'idle', end });
		}
		tell();
	});
}

/** Notes that the host is told to send a file no more. It may not say so, and undo can bring its block back. */
export function noteCancelled(file: PhoneFile): void {
	if (allowed.has(getOwnAddress(file))) {
		file.heir = beginAnew(file);
	}
	Object.assign(file, { stage: 'cancelled', shown: 'failed' });
	tell();
}

/** Notes that the writer is asked what is to become of a file. */
export function noteAsked(file: PhoneFile): void {
	if (!file.end) file.stage = 'sending';
}

/** Notes that the host had time to say how this file stands. */
export function noteSilence(file: PhoneFile): void {
	if (isAwaited(file)) {
		file.shown = 'unsent';
		tell();
	}
}

/** How the uploads of files stand: what the host says of them, and what it is told. */
import { speak } from '@veltrane/a11y';
import {
	type MediaUploadPayload,
	requestImageUploadCancel,
	requestMediaImport,
	subscribeMediaUpload,
	watchFilesOfHost,
} from '@veltrane/host';
import { doAction, hasAction } from '@veltrane/hooks';
import { __ } from '@veltrane/i18n';
import { isOnPhone } from '@veltrane/url';
import {
	addName,
	allowed,
	beginUpload,
	fileOf,
	getOwnAddress,
	takeFromHost,
	uploads,
} from './phone-files';
import {
	type PhoneFile,
	SHOWN,
	type Upload,
	getNext,
	isAwaited,
	isEnd,
	isLoose,
	isTaken,
	taken,
} from './upload';
import { MEDIA_UPLOAD_STATE_FAILED, MEDIA_UPLOAD_STATE_SUCCEEDED } from './upload-states';

watchFilesOfHost(takeFromHost);

/** Hears what the host says that is new; without a report, something else has changed in how files stand. */
type Listener = (report?: MediaUploadPayload) => void;
const listeners = new Set<Listener>();
const tell: Listener = (report) => listeners.forEach((listener) => listener(report));

function note(report: MediaUploadPayload): void {
	const { mediaId, mediaUrl, state = 0 } = report;
	const known = uploads.get(mediaId);
	// A thumbnail comes alone or with the progress. It is no name for a file that the host has yet to hand over.
	if (mediaUrl && known?.urls.size) addName(known, { id: mediaId, url: mediaUrl });
	if (!SHOWN[state]) {
		if (!state && mediaUrl) tell(report);
		return;
	}
	// After its last word of one upload, any but that is of another.
	const file = known && (isEnd(report) || !('end' in known.upload)) ? known : beginUpload(mediaId);
	const next = getNext(file.upload, report);
	if (next !== file.upload) {
		file.upload = next;
		tell(next.shown === 'failed' ? { ...report, state: MEDIA_UPLOAD_STATE_FAILED } : report);
	}
}

/** One who only hears would come upon a failure by chance. */
const sayFailure = () => speak(__('Failed to insert media.\nTap for more info.'), 'assertive');

let isAnyUploading = false;

/** Tells one who only hears what a bar over the media shows: of several files once. */
function say({ state }: Partial<MediaUploadPayload> = {}): void {
	const wasAnyUploading = isAnyUploading;
	isAnyUploading = [...uploads.values()].some(
		({ upload }) => upload.shown === 'uploading' && !isLoose(upload),
	);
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
	if (file.upload.stage === 'loose') file.upload = { ...file.upload, shown: 'uploading' };
	tell();
}

/** Has the host take on a file that came with a paste, that undo brought back or that the writer chose to send. */
export function takeOn(file: PhoneFile): void {
	const { id: former, shown, stage } = file.upload;
	if (stage !== 'loose' || shown !== 'uploading') return;
	const asked: Upload = (file.upload = { stage: 'asked', shown, id: former });
	requestMediaImport(getOwnAddress(file), (id, url) => {
		const answer = id && isOnPhone(url) ? fileOf({ id, url }) : undefined;
		// The host may call it as before: then a post holds it.
		if (answer) stopUnlessHeld(answer);
		if (file.upload !== asked) return tell();
		if (answer) {
			asked.answer = answer;
		} else if (id && url) {
			const state = MEDIA_UPLOAD_STATE_SUCCEEDED;
			file.upload = getNext(asked, { mediaId: id, state, mediaServerId: id, mediaUrl: url });
		} else {
			// One that it knows by an id can be tried again as that.
			file.upload = asked.id
				? taken(asked.id, 'stored', 'failed')
				: { stage: 'loose', shown: 'failed' };
			sayFailure();
		}
		tell();
	});
}

/** Has the host stop an upload at its next report on the file, unless a post holds the file by then. */
export function stopUnlessHeld(file: PhoneFile): void {
	file.isUnwanted = true;
}

/** Has the host stop. It may not say so, and as long as the post is open, undo `canReturn` the block. */
export function cancelUpload(file: PhoneFile, canReturn = true): void {
	const { upload } = file;
	file.isUnwanted = false;
	if (!isTaken(upload) || isAwaited(upload)) {
		return;
	}
	const { id, shown } = upload;
	const action = 'blocks.onRemoveBlockCheckUpload';
	if (shown === 'uploading' && hasAction(action)) {
		doAction(action, id);
	}
	file.upload =
		canReturn && allowed.has(getOwnAddress(file))
			? { stage: 'loose', shown: 'uploading', id }
			: taken(id, 'cancelled', 'failed');
	tell();
	requestImageUploadCancel(id);
}

/** Notes that the writer is asked what is to become of a file. */
export function noteAsked(file: PhoneFile): void {
	if (isTaken(file.upload)) file.upload = { ...file.upload, stage: 'sending' };
}

/** Notes that the host had time to say how this file stands. */
export function noteSilence(file: PhoneFile): void {
	if (isAwaited(file.upload)) {
		file.upload = { ...file.upload, shown: 'unsent' };
		tell();
	}
}

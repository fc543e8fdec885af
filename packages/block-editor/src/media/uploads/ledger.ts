/**
 * Keeps track of uploads: processes the host's reports about them, and tells the host which files to upload
 * and which uploads to stop.
 */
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

/**
 * Called with each report of the host that changes something. Called without a report if the state of a file
 * has changed for another reason.
 */
type Listener = (report?: MediaUploadPayload) => void;
const listeners = new Set<Listener>();
const tell: Listener = (report) => listeners.forEach((listener) => listener(report));

function note(report: MediaUploadPayload): void {
	const { mediaId, mediaUrl, state = 0 } = report;
	const known = uploads.get(mediaId);
	// The report may contain the address of a thumbnail, which from now on stands for the file too. If the
	// file has no address yet, the host hasn't handed it over, and the thumbnail's address is ignored.
	if (mediaUrl && known?.urls.size) addName(known, { id: mediaId, url: mediaUrl });
	if (!SHOWN[state]) {
		if (!state && mediaUrl) tell(report);
		return;
	}
	// If the upload with this id has already ended, a report of progress or failure is about another file,
	// for which the host uses the same id.
	const file = known && (isEnd(report) || !('end' in known.upload)) ? known : beginUpload(mediaId);
	const next = getNext(file.upload, report);
	if (next !== file.upload) {
		file.upload = next;
		tell(next.shown === 'failed' ? { ...report, state: MEDIA_UPLOAD_STATE_FAILED } : report);
	}
}

/** Announces a failure immediately, as users of a screen reader would otherwise only find it by chance. */
const sayFailure = () => speak(__('Failed to insert media.\nTap for more info.'), 'assertive');

let isAnyUploading = false;

/**
 * Announces to users of a screen reader what others see in the progress bar. If several files are uploaded at
 * the same time, the start is announced only once.
 */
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
		// `say` stays in `listeners` for good, so the host's reports are subscribed to only once.
		listeners.add(say);
		subscribeMediaUpload(note);
	}
	listeners.add(listener);
	return () => void listeners.delete(listener);
}

/** Lets a file be uploaded because the user has tapped it. Until then, the host hasn't taken on the file. */
export function sendFile(file: PhoneFile): void {
	allowed.add(getOwnAddress(file));
	if (file.upload.stage === 'loose') file.upload = { ...file.upload, shown: 'uploading' };
	tell();
}

/**
 * Asks the host to take on a file that was pasted, that undo has brought back, or that the user chose to
 * upload.
 */
export function takeOn(file: PhoneFile): void {
	const { id: former, shown, stage } = file.upload;
	if (stage !== 'loose' || shown !== 'uploading') return;
	const asked: Upload = (file.upload = { stage: 'asked', shown, id: former });
	requestMediaImport(getOwnAddress(file), (id, url) => {
		const answer = id && isOnPhone(url) ? fileOf({ id, url }) : undefined;
		// The user may have removed the file meanwhile, and then its upload has to stop. But if the host
		// returns the id of a file that is still in the post, its upload goes on.
		if (answer) stopUnlessHeld(answer);
		if (file.upload !== asked) return tell();
		if (answer) {
			asked.answer = answer;
		} else if (id && url) {
			const state = MEDIA_UPLOAD_STATE_SUCCEEDED;
			file.upload = getNext(asked, { mediaId: id, state, mediaServerId: id, mediaUrl: url });
		} else {
			// If the host has known the file by an id, the user can retry the upload with this id.
			file.upload = asked.id
				? taken(asked.id, 'stored', 'failed')
				: { stage: 'loose', shown: 'failed' };
			sayFailure();
		}
		tell();
	});
}

/** Makes the host stop an upload at its next report about the file, unless a post contains the file by then. */
export function stopUnlessHeld(file: PhoneFile): void {
	file.isUnwanted = true;
}

/**
 * Tells the host to stop an upload. The host may not confirm this. If undo can bring back the file
 * (`canReturn`), the upload can begin again as long as the post is open.
 */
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

/** Notes that the host asks the user what to do with a file. */
export function noteAsked(file: PhoneFile): void {
	if (isTaken(file.upload)) file.upload = { ...file.upload, stage: 'sending' };
}

/** Marks a file as not uploaded if the host hasn't reported anything about it for some time. */
export function noteSilence(file: PhoneFile): void {
	if (isAwaited(file.upload)) {
		file.upload = { ...file.upload, shown: 'unsent' };
		tell();
	}
}

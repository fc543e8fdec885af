/**
 * What the host has said of uploads. It outlives views and posts: hosts say once that a file is on the site,
 * and undo or a post that is opened again can bring the phone's address back long after.
 */
import { speak } from '@veltrane/a11y';
import {
	type MediaId,
	type MediaUploadPayload,
	subscribeMediaUpload,
	watchFilesOfHost,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { isOnPhone } from '@veltrane/url';
import type { LocalFile } from './local-files';
import {
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
} from './upload-states';

/** An upload is idle before the host has said a word of it, and after its last; unsent if that takes too long. */
export type UploadState = 'idle' | 'uploading' | 'paused' | 'failed' | 'unsent';

/** Hears what the host says that is new; without a report, something else has changed in how files stand. */
type Listener = (report?: MediaUploadPayload) => void;

interface Upload {
	state: UploadState;
	/** From 0 to 1. */
	progress: number;
	/** The addresses on the phone that the file is known by: hosts may use an id again for another file. */
	files: Set<string>;
	/** The post that was open when it was first heard of. Hosts may count their files anew for each. */
	post: number;
	/** Whether the host has handed over the file to that post, and not only spoken of it. */
	isHanded: boolean;
	/** The post that was open when the host was told to send it no more. */
	cancelledIn?: number;
	/** The report of its success, or that it was given up. */
	end?: MediaUploadPayload;
	/**
	 * No word of the host takes it from a post: the editor has cancelled it by itself, or it comes from a stored post
	 * and hasn't been running since, and the writer wasn't asked.
	 */
	isKept: boolean;
}

const STATES: Readonly<Record<number, UploadState>> = {
	[MEDIA_UPLOAD_STATE_UPLOADING]: 'uploading',
	[MEDIA_UPLOAD_STATE_PAUSED]: 'paused',
	[MEDIA_UPLOAD_STATE_FAILED]: 'failed',
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: 'idle',
	[MEDIA_UPLOAD_STATE_RESET]: 'idle',
};

const uploads = new Map<MediaId, Upload>();
/** Successes by id and file: a late word of progress under the same id begins a new upload. */
const sent = new Map<string, MediaUploadPayload>();
const listeners = new Set<Listener>();
let openPost = 0;

const nameFile = ({ id, url }: LocalFile): string => `${id} ${url}`;

export const isSuccess = ({ state }: MediaUploadPayload): boolean =>
	state === MEDIA_UPLOAD_STATE_SUCCEEDED;

export const isEnd = ({ state = 0 }: MediaUploadPayload): boolean => STATES[state] === 'idle';

function begin(mediaId: MediaId): Upload {
	const upload: Upload = {
		state: 'idle',
		progress: 0,
		files: new Set(),
		post: openPost,
		isHanded: false,
		isKept: true,
	};
	uploads.set(mediaId, upload);
	return upload;
}

export const tell: Listener = (report) => listeners.forEach((listener) => listener(report));

function note(report: MediaUploadPayload): void {
	const { mediaId, mediaUrl, progress } = report;
	const known = uploads.get(mediaId);
	if (!report.state) {
		// A thumbnail. It is no name for a file that the host has yet to hand over.
		if (mediaUrl) {
			if (known && known.files.size > 0) known.files.add(mediaUrl);
			tell(report);
		}
		return;
	}
	const isReset = report.state === MEDIA_UPLOAD_STATE_RESET;
	const state = STATES[report.state];
	// A late reset doesn't take a file off the site.
	if (!state || (isReset && known?.end && isSuccess(known.end))) {
		return;
	}
	// The phone's file is all that there is of media whose place on the site nobody tells.
	const details = Object.values(report.metadata ?? {});
	const hasPlace = details.some(Boolean) || (mediaUrl && !isOnPhone(mediaUrl));
	if (isReset ? known?.isKept !== false : isSuccess(report) && !hasPlace) {
		return note({ ...report, state: MEDIA_UPLOAD_STATE_FAILED });
	}
	const upload = !known || (known.end && !isEnd(report)) ? begin(mediaId) : known;
	const shown = state === 'uploading' ? (progress ?? upload.progress) : upload.progress;
	if (
		isEnd(report)
			? upload.end?.state === report.state
			: state === upload.state && shown === upload.progress
	) {
		return;
	}
	if (isEnd(report)) upload.end = report;
	// Progress may cross the cancel on its way.
	if (state === 'uploading' && upload.cancelledIn === undefined) upload.isKept = false;
	upload.state = state;
	upload.progress = shown;
	tell(report);
}

/** One who only hears would come upon a failure by chance. */
export const sayFailure = (): void =>
	speak(__('Failed to insert media.\nTap for more info.'), 'assertive');

let isAnyUploading = false;

/** Tells one who only hears what a bar over the media shows: of several files once. */
function say({ state }: Partial<MediaUploadPayload> = {}): void {
	const wasAnyUploading = isAnyUploading;
	isAnyUploading = [...uploads.values()].some((upload) => upload.state === 'uploading');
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
		watchFilesOfHost(beginAnew);
	}
	listeners.add(listener);
	return () => void listeners.delete(listener);
}

export const getUploadState = (mediaId: MediaId): UploadState =>
	uploads.get(mediaId)?.state ?? 'idle';

/** Whether the host has yet to say its first word of an upload. */
export const isAwaited = (mediaId: MediaId): boolean =>
	['idle', 'unsent'].includes(getUploadState(mediaId)) && !uploads.get(mediaId)?.end;

export const getUploadProgress = (mediaId: MediaId): number => uploads.get(mediaId)?.progress ?? 0;

/** Whether this upload is known, and that of another file. */
const isOfOther = ({ files }: Upload, url: string): boolean => files.size > 0 && !files.has(url);

/** Whether the host calls another file of the open post so: this one has come from another post. */
export function isNamesake({ id, url }: LocalFile): boolean {
	const known = uploads.get(id);
	return Boolean(known?.isHanded && known.post === openPost && !known.files.has(url));
}

/** Notes that a post holds this file. Gives the report that ended its upload, if one has. */
export function meetFile(file: LocalFile): MediaUploadPayload | undefined {
	if (isNamesake(file)) {
		return findEnd(file);
	}
	const { id, url } = file;
	const known = uploads.get(id);
	const upload = !known || (known.end && isOfOther(known, url)) ? begin(id) : known;
	upload.files.add(url);
	if (upload.end && isSuccess(upload.end)) {
		sent.set(nameFile(file), upload.end);
	}
	return findEnd(file) ?? upload.end;
}

/** Notes that the host is told to send a file no more. It may not say so, and undo can bring its block back. */
export function noteCancelled(mediaId: MediaId): void {
	Object.assign(uploads.get(mediaId)!, { state: 'failed', cancelledIn: openPost, isKept: true });
	tell();
}

/** Notes that the writer is asked what is to become of a file. */
export function noteAsked(mediaId: MediaId): void {
	const upload = uploads.get(mediaId);
	if (upload) upload.isKept = false;
}

/** Whether that was in the open post, to which undo can bring the file back, and it hasn't reached the site. */
export function isCancelled(mediaId: MediaId): boolean {
	const known = uploads.get(mediaId);
	return known?.cancelledIn === openPost && !known.end;
}

/** Notes that the host had time to say how this file stands. */
export function noteSilence(mediaId: MediaId): void {
	const known = uploads.get(mediaId);
	if (known && isAwaited(mediaId)) {
		known.state = 'unsent';
		tell();
	}
}

/** From now on, what the host hands over are files of another post. */
export function openNextPost(): void {
	openPost++;
}

/**
 * A file that the host hands over starts anew, whatever stopped it the last time, and whatever became of another
 * that had its name: hosts may count from 1 again whenever the app starts. It may be on the site already: hosts
 * can answer late.
 */
function beginAnew(id: MediaId, url: string): void {
	const known = uploads.get(id);
	const isGoingOn =
		known?.post === openPost &&
		!known.cancelledIn &&
		!isOfOther(known, url) &&
		(known.end ? isSuccess(known.end) : ['uploading', 'paused'].includes(known.state));
	const upload = isGoingOn ? known : begin(id);
	upload.files.add(url);
	upload.isHanded = true;
	upload.isKept = false;
	if (!isGoingOn) sent.delete(nameFile({ id, url }));
}

/** How the upload of a file of the post ended, if it has reached the site. */
export const findEnd = (file: LocalFile): MediaUploadPayload | undefined =>
	sent.get(nameFile(file));

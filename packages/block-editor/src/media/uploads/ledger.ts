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
import type { HeldFile, LocalFile } from './medium';
import {
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
} from './upload-states';

/** What a view shows of an upload: nothing before the host has said a word of it, and after its last. */
export type UploadState = 'idle' | 'uploading' | 'paused' | 'failed' | 'unsent';

/** Hears what the host says that is new; without a report, something else has changed in how files stand. */
type Listener = (report?: MediaUploadPayload) => void;

type Stage =
	/** In a stored post, and not running since that was opened, nor was the writer asked about it. */
	| 'stored'
	/** The host has it in hand, and may say that the writer gave it up. */
	| 'sending'
	/** The editor had the host stop, but undo can bring it back. */
	| 'cancelled'
	| 'sent'
	| 'given up';

/**
 * What each word of the host makes of an upload: what is shown of it, and its stage. Where none stands it keeps its
 * own, and a reset is a mere failure: only what the host has in hand can be given up. Progress may cross a cancel on
 * its way, and a late reset takes no file off the site.
 */
const WORDS: Readonly<Record<number, Partial<Record<Stage, Stage>> & { shown: UploadState }>> = {
	[MEDIA_UPLOAD_STATE_UPLOADING]: { shown: 'uploading', stored: 'sending' },
	[MEDIA_UPLOAD_STATE_PAUSED]: { shown: 'paused' },
	[MEDIA_UPLOAD_STATE_FAILED]: { shown: 'failed' },
	[MEDIA_UPLOAD_STATE_SUCCEEDED]: {
		shown: 'idle',
		stored: 'sent',
		sending: 'sent',
		cancelled: 'sent',
		'given up': 'sent',
	},
	[MEDIA_UPLOAD_STATE_RESET]: {
		shown: 'idle',
		sending: 'given up',
		sent: 'sent',
		'given up': 'given up',
	},
};

interface Upload {
	stage: Stage;
	shown: UploadState;
	/** From 0 to 1. */
	progress: number;
	/** The host's last word of it. */
	end?: MediaUploadPayload;
	/** The addresses on the phone that the file is known by: its own, and those of its thumbnails. */
	files: Set<string>;
	/** Whether the host has handed over a file by this id, and not only spoken of it: then it means none of before. */
	isHanded: boolean;
	/** The post that was open when it began, or was cancelled. */
	post: number;
	/** What the host called so before: it may use an id again, and a late word of progress begins a new upload. */
	former?: Upload;
}

const uploads = new Map<MediaId, Upload>();
const listeners = new Set<Listener>();
let openPost = 0;

export const isSuccess = ({ state }: MediaUploadPayload): boolean =>
	state === MEDIA_UPLOAD_STATE_SUCCEEDED;

export const isEnd = ({ state = 0 }: MediaUploadPayload): boolean => WORDS[state]?.shown === 'idle';

function begin(mediaId: MediaId): Upload {
	const former = uploads.get(mediaId);
	const upload: Upload = {
		stage: 'stored',
		shown: 'idle',
		progress: 0,
		files: new Set(),
		isHanded: former?.isHanded ?? false,
		post: openPost,
		former,
	};
	uploads.set(mediaId, upload);
	return upload;
}

export const tell: Listener = (report) => listeners.forEach((listener) => listener(report));

function note(report: MediaUploadPayload): void {
	const { mediaId, mediaUrl, metadata, progress, state = 0 } = report;
	const known = uploads.get(mediaId);
	// A thumbnail comes alone or with the progress. It is no name for a file that the host has yet to hand over.
	if (mediaUrl && known?.files.size) known.files.add(mediaUrl);
	const word = WORDS[state];
	if (!word) {
		if (!state && mediaUrl) tell(report);
		return;
	}
	const upload = !known || (known.end && !isEnd(report)) ? begin(mediaId) : known;
	const { shown, [upload.stage]: stage } = word;
	// The phone's file is all that there is of media whose place on the site nobody tells.
	const hasPlace =
		Object.values(metadata ?? {}).some(Boolean) || (mediaUrl && !isOnPhone(mediaUrl));
	if (isSuccess(report) ? !hasPlace : isEnd(report) && !stage) {
		return note({ ...report, state: MEDIA_UPLOAD_STATE_FAILED });
	}
	const next = {
		stage: stage ?? upload.stage,
		shown,
		progress: (shown === 'uploading' ? progress : undefined) ?? upload.progress,
	};
	if (next.stage === upload.stage && shown === upload.shown && next.progress === upload.progress) {
		return;
	}
	Object.assign(upload, next, isEnd(report) && { end: report });
	tell(report);
}

/** One who only hears would come upon a failure by chance. */
export const sayFailure = (): void =>
	speak(__('Failed to insert media.\nTap for more info.'), 'assertive');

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
		watchFilesOfHost(beginAnew);
	}
	listeners.add(listener);
	return () => void listeners.delete(listener);
}

export const getUploadState = (mediaId: MediaId): UploadState =>
	uploads.get(mediaId)?.shown ?? 'idle';

export const getUploadProgress = (mediaId: MediaId): number => uploads.get(mediaId)?.progress ?? 0;

/** Whether the host has yet to say its first word of an upload. */
export const isAwaited = (mediaId: MediaId): boolean =>
	['idle', 'unsent'].includes(getUploadState(mediaId)) && !uploads.get(mediaId)?.end;

/** Whether this upload is known, and that of another file. */
const isOfOther = ({ files }: Upload, url: string): boolean => files.size > 0 && !files.has(url);

/** Whether the host calls another file so: this one comes from another post, or from before the app was started. */
export function isNamesake({ id, url }: HeldFile): boolean {
	const known = uploads.get(id!);
	return Boolean(known?.isHanded && !known.files.has(url));
}

function findUpload({ id, url }: HeldFile): Upload | undefined {
	let upload = uploads.get(id!);
	while (upload && !upload.files.has(url)) upload = upload.former;
	return upload;
}

/** How the upload of a file ended, if it has reached the site. */
export function findEnd(file: HeldFile): MediaUploadPayload | undefined {
	const upload = findUpload(file);
	return upload?.stage === 'sent' ? upload.end : undefined;
}

/** The address of the file itself, where a thumbnail may stand for it. */
export const getOwnAddress = (file: HeldFile): string =>
	findUpload(file)?.files.values().next().value ?? file.url;

/** Notes that a post holds this file. Gives the report that ended its upload, if one has. */
export function meetFile(file: LocalFile): MediaUploadPayload | undefined {
	const { id, url } = file;
	const end = findEnd(file);
	if (end || isNamesake(file)) {
		return end;
	}
	const known = uploads.get(id);
	const upload = !known || (known.end && isOfOther(known, url)) ? begin(id) : known;
	upload.files.add(url);
	return upload.end;
}

/** Notes that the host is told to send a file no more. It may not say so, and undo can bring its block back. */
export function noteCancelled(mediaId: MediaId): void {
	Object.assign(uploads.get(mediaId)!, { stage: 'cancelled', shown: 'failed', post: openPost });
	tell();
}

/** Notes that the writer is asked what is to become of a file. */
export function noteAsked(mediaId: MediaId): void {
	const upload = uploads.get(mediaId);
	if (upload && !upload.end) upload.stage = 'sending';
}

/** Whether that was in the open post, to which undo can bring the file back. */
export function isCancelled(mediaId: MediaId): boolean {
	const known = uploads.get(mediaId);
	return known?.stage === 'cancelled' && known.post === openPost;
}

/** Notes that the host had time to say how this file stands. */
export function noteSilence(mediaId: MediaId): void {
	const known = uploads.get(mediaId);
	if (known && isAwaited(mediaId)) {
		known.shown = 'unsent';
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
		!isOfOther(known, url) &&
		(known.stage === 'sent' ||
			(known.stage !== 'cancelled' && ['uploading', 'paused'].includes(known.shown)));
	const upload = isGoingOn ? known : begin(id);
	upload.files.add(url);
	upload.isHanded = true;
	noteAsked(id);
}

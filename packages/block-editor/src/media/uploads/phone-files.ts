/**
 * Every file of the phone that this run of the app has met, by whatever names posts and the host call it. They
 * outlive views and posts: hosts say once that a file is on the site, and undo or a post that is opened again can
 * bring the phone's address back long after.
 */
import type { MediaId, MediaUploadPayload } from '@veltrane/host';
import type { HeldFile } from './medium';

/** What a view shows of an upload: nothing before the host has said a word of it, and after its last. */
export type UploadState = 'idle' | 'uploading' | 'paused' | 'failed' | 'unsent';

export type Stage =
	/** The host has yet to take it on: it came with a paste or a stored post, or is back after it was cancelled. */
	| 'loose'
	/** The host was asked to take it on. */
	| 'asked'
	/** In a stored post, and not running since that was opened, nor was the writer asked about it. */
	| 'stored'
	/** The host has it in hand, and may say that the writer gave it up. */
	| 'sending'
	/** The editor had the host stop. */
	| 'cancelled'
	| 'sent'
	| 'given up';

export interface PhoneFile {
	/** The host's name for it, unless it has none yet. */
	id?: MediaId;
	/** Its own address first, and then those of its thumbnails. */
	urls: Set<string>;
	stage: Stage;
	shown: UploadState;
	/** From 0 to 1. */
	progress: number;
	/** The host's last word of it. */
	end?: MediaUploadPayload;
	/** Whether the host has handed over a file by this id, and not only spoken of it: then it means none of before. */
	isHanded: boolean;
	/** The post that was open when it began. */
	post: number;
	/** No post is known to hold it: the host is to stop with its next word of it. */
	isUnwanted?: boolean;
	/** The same file once the host has to take it on anew, as long as undo can bring it back. */
	heir?: PhoneFile;
}

/** By what the host calls them now: it may use an id again. */
export const uploads = new Map<MediaId, PhoneFile>();

/**
 * The addresses of what the host handed over, and the writer pasted or tapped. Only these may go to the site: any
 * other stands in the post because somebody wrote it there, and can lead to whatever the app may read.
 */
export const allowed = new Set<string>();

/** By the names that posts have for them. */
const named = new Map<string, PhoneFile>();
let openPost = 0;

/** From now on, what the host hands over are files of another post. */
export function openNextPost(): void {
	openPost++;
}

type Held = HeldFile & { clientId?: string };

/**
 * A file without an id goes by its block: hosts may put each pasted picture into the same place. Who doesn't know the
 * block gets the latest of the post.
 */
const nameOf = ({ id, url, clientId = `post ${openPost}` }: Held) => `${id ?? clientId} ${url}`;

export function addName(file: PhoneFile, held: Held): void {
	file.urls.add(held.url);
	named.set(nameOf(held), file);
}

const begin = (stage: Stage, shown: UploadState, id?: MediaId): PhoneFile => ({
	id,
	urls: new Set(),
	stage,
	shown,
	progress: 0,
	isHanded: false,
	post: openPost,
});

export function beginUpload(id: MediaId): PhoneFile {
	const isHanded = Boolean(uploads.get(id)?.isHanded);
	const upload = { ...begin('stored', 'idle', id), isHanded };
	uploads.set(id, upload);
	return upload;
}

/** The same file, for the host to take on again. It keeps its id until then. */
export const beginAnew = (file: PhoneFile): PhoneFile => ({
	...file,
	stage: 'loose',
	shown: 'uploading',
	post: openPost,
});

/** Whether an upload is known to be that of another file. */
const isOfOther = ({ urls }: PhoneFile, url: string) => urls.size > 0 && !urls.has(url);

/** What the host means by the id of a file, unless it has handed over another one by that since. */
function uploadOf({ id, url }: HeldFile): PhoneFile | undefined {
	if (!id) return undefined;
	const upload = uploads.get(id) ?? beginUpload(id);
	if (upload.isHanded && !upload.urls.has(url)) return undefined;
	return upload.end && isOfOther(upload, url) ? beginUpload(id) : upload;
}

/** The file that a block, or one of its list of pictures, holds. */
export function fileOf(held: Held): PhoneFile {
	const { id, url, clientId } = held;
	let known = named.get(nameOf(held));
	while (known?.heir?.post === openPost && known.stage !== 'sent') known = known.heir;
	if (known && (known.stage === 'sent' || isLoose(known) || uploads.get(known.id!) === known)) {
		return known;
	}
	const file =
		uploadOf(held) ??
		(id || clientId ? fileOf({ url }) : begin('loose', allowed.has(url) ? 'uploading' : 'unsent'));
	addName(file, held);
	return file;
}

/**
 * A file that the host hands over starts anew, whatever stopped it the last time, and whatever became of another
 * that had its name: hosts may count from 1 again whenever the app starts. It may be on the site already: hosts
 * can answer late.
 */
export function takeFromHost(id: MediaId, url: string): void {
	const known = uploads.get(id);
	const isGoingOn =
		known?.post === openPost &&
		!isOfOther(known, url) &&
		(known.stage === 'sent' ||
			(known.stage !== 'cancelled' && ['uploading', 'paused'].includes(known.shown)));
	const file = isGoingOn ? known : beginUpload(id);
	addName(file, { id, url });
	addName(file, { url });
	file.isHanded = true;
	if (!file.end) file.stage = 'sending';
	allowed.add(url);
}

/** What is pasted is another file than any that was at its address before. */
export function takeFromPaste(url: string): void {
	allowed.add(url);
	addName(begin('loose', 'uploading'), { url });
}

/** The address of the file itself, where a thumbnail may stand for it. */
export const getOwnAddress = ({ urls }: PhoneFile): string => urls.values().next().value!;

/** Whether the host has to be asked to take on a file before it can be sent. */
export const isLoose = ({ stage }: PhoneFile): boolean => stage === 'loose' || stage === 'asked';

/** Whether the host has yet to say its first word of an upload. */
export const isAwaited = ({ end, shown }: PhoneFile): boolean =>
	!end && (shown === 'idle' || shown === 'unsent');

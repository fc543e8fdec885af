/**
 * Every file of the phone that this run of the app has met, by whatever names posts and the host call it. They
 * outlive views and posts: hosts say once that a file is on the site, and undo or a post that is opened again can
 * bring the phone's address back long after.
 */
import type { MediaId, MediaUploadPayload } from '@veltrane/host';
import type { HeldFile } from './medium';
import { type PhoneFile, type Upload, isLoose, isTaken, taken } from './upload';

/** By what the host calls them now: it may use an id again. */
export const uploads = new Map<MediaId, PhoneFile>();

/** The ids by which it has handed over files: what a post of before calls so is another one. */
const handed = new Set<MediaId>();

/**
 * The addresses of what the host handed over, and the writer pasted or tapped. Only these may go to the site: any
 * other stands in the post because somebody wrote it there, and can lead to whatever the app may read.
 */
export const allowed = new Set<string>();

/** The address of the file itself, where a thumbnail may stand for it. */
export const getOwnAddress = ({ urls }: PhoneFile): string => urls.values().next().value!;

const isOfOther = ({ urls }: PhoneFile, url: string) => urls.size > 0 && !urls.has(url);

type Held = HeldFile & { clientId?: string };

/** By the names that posts have for them. */
const named = new Map<string, PhoneFile>();

/** A file without an id goes by its block: hosts may put each pasted picture into the same place. */
const nameOf = ({ id, url, clientId = '' }: Held) => `${id ?? clientId} ${url}`;

export function addName(file: PhoneFile, held: Held): void {
	file.urls.add(held.url);
	named.set(nameOf(held), file);
}

let openPost = 0;
let isShared = false;

/**
 * From now on, what the host hands over are files of another post. Where others write in that too, an id that is
 * new here may be what another host calls a file.
 */
export function openNextPost(hasOthers: boolean): void {
	openPost++;
	isShared = hasOthers;
	// The host may never answer what the last post has asked, and undo brings back no more of that.
	for (const file of named.values()) {
		const { id, stage } = file.upload;
		if (id && isLoose(file.upload)) file.upload = taken(id, 'cancelled', 'failed');
		else if (stage === 'asked') file.upload = { stage: 'loose', shown: 'uploading' };
		// Views may have asked before.
		else if (isShared && stage === 'stored' && !handed.has(id!)) loseName(file);
	}
}

const begin = (upload: Upload): PhoneFile => ({ urls: new Set(), upload, post: openPost });

export function beginUpload(id: MediaId): PhoneFile {
	const file = begin(taken(id));
	uploads.set(id, file);
	return file;
}

const loosen = (url: string): Upload => ({
	stage: 'loose',
	shown: allowed.has(url) ? 'uploading' : 'unsent',
});

/** The host calls another file so from now on. */
function loseName(file: PhoneFile): void {
	if (isLoose(file.upload)) file.upload.id = undefined;
	else if (isTaken(file.upload)) file.upload = loosen(getOwnAddress(file));
}

/** A file by a name that is new. */
function meet({ id, url, clientId }: Held, gone: Held[]): PhoneFile {
	if (id && !handed.has(id) && !isShared) {
		const known = uploads.get(id);
		return known && !('end' in known.upload && isOfOther(known, url)) ? known : beginUpload(id);
	}
	if (!id && !clientId) return begin(loosen(url));
	// A block that takes the place of another one has its file; any other has the latest at that address.
	const index = gone.findIndex((former) => former.url === url);
	return recall(index < 0 ? { url } : gone.splice(index, 1)[0]!);
}

function recall(held: Held, gone: Held[] = []): PhoneFile {
	const file = named.get(nameOf(held)) ?? meet(held, gone);
	addName(file, held);
	return file;
}

/** What the host has made of a file, where it was asked to take that on. */
function follow(file: PhoneFile): PhoneFile {
	while ('answer' in file.upload && file.upload.answer) file = file.upload.answer;
	return file;
}

/** The file that a block, or one of its list of pictures, holds. Of blocks that are `gone`, others may have theirs. */
export const fileOf = (held: Held, gone?: Held[]): PhoneFile => follow(recall(held, gone));

/** Whether the host said nothing of a file of before, though the writer had it asked by its id. */
export const isForgotten = ({ upload }: PhoneFile): boolean =>
	upload.stage === 'sending' && upload.shown === 'unsent' && !handed.has(upload.id);

/** What is known by its address alone from now on. Others of before may have had the same id. */
export function knowByAddress(former: PhoneFile, held: HeldFile): PhoneFile {
	const file = recall({ url: held.url });
	former.urls.delete(held.url);
	addName(file, held);
	return file;
}

/** How the upload of a file ended, if it has. An address alone tells nothing where several were pasted from there. */
export function findEnd(held: HeldFile): MediaUploadPayload | undefined {
	const file = fileOf(held);
	const isMeant =
		held.id || [...named.values()].every((one) => !one.urls.has(held.url) || follow(one) === file);
	return isMeant && 'end' in file.upload ? file.upload.end : undefined;
}

/**
 * A file that the host hands over starts anew, whatever stopped it the last time, and whatever became of another
 * that had its name: hosts may count from 1 again whenever the app starts. It may be on the site already: hosts
 * can answer late.
 */
export function takeFromHost(id: MediaId, url: string): void {
	allowed.add(url);
	handed.add(id);
	let file = uploads.get(id);
	if (!file || isOfOther(file, url)) {
		if (file) loseName(file);
		file = beginUpload(id);
	}
	const { post, upload } = file;
	if (upload.stage !== 'sent' || post !== openPost) {
		file.upload = { ...('progress' in upload ? upload : taken(id)), stage: 'sending' };
	}
	file.post = openPost;
	addName(file, { id, url });
}

/** What is pasted is another file than any that was at its address before. */
export function takeFromPaste(url: string): void {
	allowed.add(url);
	addName(begin(loosen(url)), { url });
}

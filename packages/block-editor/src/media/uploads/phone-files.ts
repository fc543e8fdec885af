/**
 * Keeps all files on the phone that the editor has seen since the app started, with all ids and addresses by
 * which posts and the host refer to them. The files are kept when views and posts are closed. The host
 * reports only once that a file is on the site, but much later, undo or a reopened post can bring back the
 * file's address on the phone.
 */
import type { MediaId, MediaUploadPayload } from '@veltrane/host';
import type { HeldFile } from './medium';
import { type PhoneFile, type Upload, isLoose, isTaken, taken } from './upload';

/** The files by the id that the host uses for them now. The host may use an id again for another file. */
export const uploads = new Map<MediaId, PhoneFile>();

/**
 * The ids of all files that the host has handed over since the app started. In an older post, such an id
 * stands for another file, so that file is found by its address.
 */
const handed = new Set<MediaId>();

/**
 * The addresses of files that the host has handed over, and of those that the user has pasted or tapped. Only
 * these files may be uploaded. Any other address was written into the post by somebody, and may lead to
 * anything that the app can read.
 */
export const allowed = new Set<string>();

/** Returns the address of the file itself, not of a thumbnail. */
export const getOwnAddress = ({ urls }: PhoneFile): string => urls.values().next().value!;

const isOfOther = ({ urls }: PhoneFile, url: string) => urls.size > 0 && !urls.has(url);

type Held = HeldFile & { clientId?: string };

/** The files by the key that `nameOf` returns for each of their references in posts. */
const named = new Map<string, PhoneFile>();

/**
 * Returns a key for a reference to a file: the file's id and address. Without an id, the key contains the
 * block's `clientId` instead, because hosts may store each pasted picture at the same address.
 */
const nameOf = ({ id, url, clientId = '' }: Held) => `${id ?? clientId} ${url}`;

export function addName(file: PhoneFile, held: Held): void {
	file.urls.add(held.url);
	named.set(nameOf(held), file);
}

let openPost = 0;
let isShared = false;

/**
 * Must be called when a post is opened. Files that the host hands over from then on belong to this post. If
 * other users write in the same post (`hasOthers`), an unknown id may come from the host app of another user.
 */
export function openNextPost(hasOthers: boolean): void {
	openPost++;
	isShared = hasOthers;
	// Undo can't bring back files of the last post any more, and the host may never answer requests from that
	// post. So these files and requests are reset.
	for (const file of named.values()) {
		const { id, stage } = file.upload;
		if (id && isLoose(file.upload)) file.upload = taken(id, 'cancelled', 'failed');
		else if (stage === 'asked') file.upload = { stage: 'loose', shown: 'uploading' };
		// A view may have looked up a file before the post was known to be shared. The file's id was then
		// mistaken for an id of this user's host.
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

/** Must be called when the id of this file turns out to belong to another file. */
function loseName(file: PhoneFile): void {
	if (isLoose(file.upload)) file.upload.id = undefined;
	else if (isTaken(file.upload)) file.upload = loosen(getOwnAddress(file));
}

/** Finds or creates the file for a reference that hasn't occurred before. */
function meet({ id, url, clientId }: Held, gone: Held[]): PhoneFile {
	if (id && !handed.has(id) && !isShared) {
		const known = uploads.get(id);
		return known && !('end' in known.upload && isOfOther(known, url)) ? known : beginUpload(id);
	}
	if (!id && !clientId) return begin(loosen(url));
	// If the block replaces a removed block with the same address, both blocks have the same file. Otherwise,
	// the block has the file that was seen last at this address.
	const index = gone.findIndex((former) => former.url === url);
	return recall(index < 0 ? { url } : gone.splice(index, 1)[0]!);
}

function recall(held: Held, gone: Held[] = []): PhoneFile {
	const file = named.get(nameOf(held)) ?? meet(held, gone);
	addName(file, held);
	return file;
}

/**
 * Returns the file that the host has returned when it was asked to take on the given file. If there is none,
 * returns the given file itself.
 */
function follow(file: PhoneFile): PhoneFile {
	while ('answer' in file.upload && file.upload.answer) file = file.upload.answer;
	return file;
}

/**
 * Returns the file to which a block or an entry in its list of pictures refers. `gone` are the references of
 * removed blocks: a new block may have replaced one of these.
 */
export const fileOf = (held: Held, gone?: Held[]): PhoneFile => follow(recall(held, gone));

/**
 * Whether the host no longer knows a file from before the app's last start: the editor has sent the file's id
 * to the host, but the host has reported nothing.
 */
export const isForgotten = ({ upload }: PhoneFile): boolean =>
	upload.stage === 'sending' && upload.shown === 'unsent' && !handed.has(upload.id);

/**
 * Returns the file to use in place of `former`, whose id the host no longer knows. The file is identified by
 * its address alone, as other old files may have had the same id.
 */
export function knowByAddress(former: PhoneFile, held: HeldFile): PhoneFile {
	const file = recall({ url: held.url });
	former.urls.delete(held.url);
	addName(file, held);
	return file;
}

/**
 * Returns the final report about the upload of a file; undefined if the upload hasn't ended. Without an id,
 * it's also undefined if several files were pasted from the same address, because any of them could be meant.
 */
export function findEnd(held: HeldFile): MediaUploadPayload | undefined {
	const file = fileOf(held);
	const isMeant =
		held.id || [...named.values()].every((one) => !one.urls.has(held.url) || follow(one) === file);
	return isMeant && 'end' in file.upload ? file.upload.end : undefined;
}

/**
 * Must be called when the host hands over a file. Its upload begins anew, even if it was stopped before, or
 * if another file had the same id: hosts may count from 1 again whenever the app starts. But if the file has
 * already reached the site since the post was opened, it stays uploaded, because hosts may hand over a file
 * late.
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

/**
 * Must be called when a file is pasted. It's a new file, even if there was another one at the same address
 * before.
 */
export function takeFromPaste(url: string): void {
	allowed.add(url);
	addName(begin(loosen(url)), { url });
}

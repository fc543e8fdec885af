import { isOnPhone } from '@veltrane/url';
import type { MediaCallback, MediaId, PickedMedia } from './contract';

/** Turns an id such as "12" into the number 12, so that a file has the same id wherever the id comes from. */
export const readMediaId = <Id extends MediaId | undefined>(id: Id): Id | number =>
	typeof id === 'string' && String(parseInt(id, 10)) === id ? Number(id) : id;

/** The host's string ids of its files, by the ids that the editor uses for them. */
const textsOfHost = new Map<MediaId, string>();

/**
 * Reads the id of a file that is still to be uploaded. The host will be asked about this file, so the
 * function remembers whether the host uses a string.
 */
export function readFileId(id: MediaId): MediaId {
	const read = readMediaId(id);
	if (typeof id === 'string') textsOfHost.set(read, id);
	else textsOfHost.delete(read);
	return read;
}

/** Returns the id under which the host knows a file that it uploads. */
export const nameForHost = (id: MediaId): MediaId => textsOfHost.get(id) ?? id;

type FileListener = (id: MediaId, url: string) => void;
const fileListeners = new Set<FileListener>();

/**
 * Calls `listener` with each file on the phone that the host passes to the editor, before any other code gets
 * the file.
 */
export const watchFilesOfHost = (listener: FileListener): void => void fileListeners.add(listener);

/**
 * Returns the id that the editor uses for a media item from the host. If the item is a file on the phone, the
 * listeners of `watchFilesOfHost` are called first.
 */
export function takeFile(id: MediaId, url: string): MediaId {
	if (!isOnPhone(url)) return readMediaId(id);
	const read = readFileId(id);
	fileListeners.forEach((listener) => listener(read, url));
	return read;
}

/** Whether the host's answer is a media item. A hosted video may have `metadata` in place of an address. */
const isMedia = (media: PickedMedia | null | undefined): media is PickedMedia =>
	Boolean(media?.id && (media.url ? typeof media.url === 'string' : media.metadata));

/** Returns "image", "video", "audio" or "file" also for types such as "image/jpeg", which phones send. */
const readType = (type: unknown): string | undefined =>
	typeof type === 'string' && type
		? type.replace(/^(image|video|audio)?.*\/.*/, (_, kind = 'file') => kind)
		: undefined;

/**
 * Returns a callback for the host's answer, which calls `callback` with media in the form that blocks expect.
 * Items without an id or an address are dropped: some hosts send them when the user has cancelled. If the
 * host doesn't give a type, an item gets the type that was requested.
 */
export function readingMedia(
	callback: MediaCallback,
	askedType: string | undefined,
): MediaCallback {
	const read = (media: PickedMedia): PickedMedia => {
		// Leaves out empty fields and turns numbers back into text: native code sends null for every unknown
		// field, and may send a caption such as "2024" as a number.
		const known = Object.entries(media)
			.filter(([, value]) => value !== null)
			.map(([key, value]) => [key, typeof value === 'number' ? String(value) : value]);
		const type = readType(media.type) ?? askedType;
		return { ...Object.fromEntries(known), type, id: takeFile(media.id, media.url) };
	};
	return (answer) =>
		callback(
			Array.isArray(answer)
				? answer.filter(isMedia).map(read)
				: isMedia(answer)
					? read(answer)
					: null,
		);
}

import { isOnPhone } from '@veltrane/url';
import type { MediaCallback, MediaId, PickedMedia } from './contract';

/** A text that is a number counts as that: media have one name, whoever wrote it down. */
export const readMediaId = <Id extends MediaId | undefined>(id: Id): Id | number =>
	typeof id === 'string' && String(parseInt(id, 10)) === id ? Number(id) : id;

/** The texts that hosts have for the numbers of their files. */
const textsOfHost = new Map<MediaId, string>();

/** The same for a file that is yet to be uploaded, of which the host is going to be asked. */
export function readFileId(id: MediaId): MediaId {
	const read = readMediaId(id);
	if (typeof id === 'string') textsOfHost.set(read, id);
	else textsOfHost.delete(read);
	return read;
}

/** What the host calls a file that it uploads. */
export const nameForHost = (id: MediaId): MediaId => textsOfHost.get(id) ?? id;

type FileListener = (id: MediaId, url: string) => void;
const fileListeners = new Set<FileListener>();

/** Hears of each file of the phone that the host hands over, before anybody else does. */
export const watchFilesOfHost = (listener: FileListener): void => void fileListeners.add(listener);

/** Takes from the host what may be a file of the phone, and gives the id that it has here. */
export function takeFile(id: MediaId, url: string): MediaId {
	if (!isOnPhone(url)) return readMediaId(id);
	const read = readFileId(id);
	fileListeners.forEach((listener) => listener(read, url));
	return read;
}

/** A hosted film may be known by its details alone. */
const isMedia = (media: PickedMedia | null | undefined): media is PickedMedia =>
	Boolean(media?.id && (media.url ? typeof media.url === 'string' : media.metadata));

/** On phones, the type of a file is "image/jpeg". */
const readType = (type: unknown): string | undefined =>
	typeof type === 'string' && type
		? type.replace(/^(image|video|audio)?.*\/.*/, (_, kind = 'file') => kind)
		: undefined;

/**
 * Takes the host's answer, as hosts in the field give it, and passes it on as blocks expect it. Media without an
 * id or an address are none: that is how some hosts say that the user backed out. Those of which the host doesn't
 * say what they are have the type that was asked for.
 */
export function readingMedia(
	callback: MediaCallback,
	askedType: string | undefined,
): MediaCallback {
	const read = (media: PickedMedia): PickedMedia => {
		// Native code has a null for all that it doesn't know, and may take "2024" for a number.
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

// What an upload makes of a block, at its start and at its end. The end needs no view.
import type { MediaId, MediaUploadPayload, PickedMedia } from '@veltrane/host';
import { pickGUIDFromMedia } from '../address/guid';
import type { ReelixAttributes } from './metadata';

type Changes = Partial<ReelixAttributes>;

/** The blocks as they were before an upload took their video's place, by that upload. */
const replaced = new Map<MediaId, ReelixAttributes>();

/** For the next post: hosts use their ids again. */
export const forgetReplaced = (): void => replaced.clear();

/** What changes in a block whose video is to be this file of the phone. */
export function beginUpload(attributes: ReelixAttributes, { id, url }: PickedMedia): Changes {
	if (attributes.guid) {
		replaced.set(id, attributes);
	} else {
		replaced.delete(id);
	}
	return { id, src: url, guid: undefined, poster: undefined };
}

/** A block whose upload ended without a GUID keeps id and address; its view asks the site for the rest. */
export function getUploadChanges(attributes: ReelixAttributes, end: MediaUploadPayload): Changes {
	if (attributes.id) {
		replaced.delete(end.mediaId);
		const guid = pickGUIDFromMedia(end);
		return guid ? { guid, src: undefined } : {};
	}
	const former = replaced.get(end.mediaId);
	const cleared = Object.fromEntries(Object.keys(attributes).map((key) => [key, undefined]));
	return former ? { ...cleared, ...former } : {};
}

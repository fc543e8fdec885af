// What an upload makes of a block, at its start and at its end. The end needs no view.
import { owe } from '@veltrane/block-editor/uploads';
import type { MediaUploadPayload, PickedMedia } from '@veltrane/host';
import { pickGUIDFromMedia } from '../address/guid';
import type { ReelixAttributes } from './metadata';

type Changes = Partial<ReelixAttributes>;

/** What changes in a block whose video is to be this file of the phone. */
export function beginUpload(attributes: ReelixAttributes, { id, url }: PickedMedia): Changes {
	const { guid, id: formerId, poster, src } = attributes;
	if (guid) {
		owe({ when: 'given up', file: { id, url }, changes: { guid, id: formerId, poster, src } });
	}
	return { id, src: url, guid: undefined, poster: undefined };
}

/** A block whose upload ended without a GUID keeps id and address; its view asks the site for the rest. */
export function getUploadChanges(attributes: ReelixAttributes, end: MediaUploadPayload): Changes {
	const guid = attributes.id && pickGUIDFromMedia(end);
	return guid ? { guid, src: undefined } : {};
}

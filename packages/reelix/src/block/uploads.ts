// What an upload makes of a block, at its start and at its end. The end needs no view.
import { owe } from '@veltrane/block-editor/uploads';
import type { MediaUploadPayload, PickedMedia } from '@veltrane/host';
import { pickGUIDFromMedia } from '../address/guid';
import type { ReelixAttributes } from './metadata';

type Changes = Partial<ReelixAttributes>;

/** What belongs to a video and not to its block, and so must not pass to the next one. */
export const OF_THE_VIDEO = {
	guid: undefined,
	id: undefined,
	src: undefined,
	poster: undefined,
	tracks: [],
	cacheHtml: '',
	videoRatio: undefined,
	duration: undefined,
} satisfies Changes;

/** What changes in a block whose video is to be this file of the phone. */
export function beginUpload(attributes: ReelixAttributes, { id, url }: PickedMedia): Changes {
	if (attributes.guid) {
		const keys = Object.keys(OF_THE_VIDEO) as (keyof typeof OF_THE_VIDEO)[];
		const changes = Object.fromEntries(keys.map((key) => [key, attributes[key]]));
		owe({ when: 'given up', file: { id, url }, changes });
	}
	return { ...OF_THE_VIDEO, id, src: url };
}

/** A block whose upload ended without a GUID keeps id and address; its view asks the site for the rest. */
export function getUploadChanges(attributes: ReelixAttributes, end: MediaUploadPayload): Changes {
	const guid = attributes.id && pickGUIDFromMedia(end);
	return guid ? { guid, src: undefined } : {};
}

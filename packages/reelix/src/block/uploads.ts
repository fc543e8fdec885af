// The changes to a block when an upload begins and when it ends. The end is handled without the block's view.
import { owe } from '@veltrane/block-editor/uploads';
import type { MediaUploadPayload, PickedMedia } from '@veltrane/host';
import { pickGUIDFromMedia } from '../address/guid';
import type { ReelixAttributes } from './metadata';

type Changes = Partial<ReelixAttributes>;

/**
 * The attributes that belong to a video rather than to its block, with their empty values. They are cleared
 * when the block gets another video.
 */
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

/**
 * Returns the changes to a block when the upload of a file on the phone begins. If the upload is cancelled,
 * the block gets back its former video.
 */
export function beginUpload(attributes: ReelixAttributes, { id, url }: PickedMedia): Changes {
	if (attributes.guid) {
		const keys = Object.keys(OF_THE_VIDEO) as (keyof typeof OF_THE_VIDEO)[];
		const changes = Object.fromEntries(keys.map((key) => [key, attributes[key]]));
		owe({ when: 'given up', file: { id, url }, changes });
	}
	return { ...OF_THE_VIDEO, id, src: url };
}

/**
 * Returns the changes to a block when its upload has ended. Without a GUID, the block keeps the file's id and
 * address, and its view asks the site for the GUID.
 */
export function getUploadChanges(attributes: ReelixAttributes, end: MediaUploadPayload): Changes {
	const guid = attributes.id && pickGUIDFromMedia(end);
	return guid ? { guid, src: undefined } : {};
}

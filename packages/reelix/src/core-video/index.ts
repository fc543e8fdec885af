// Lets the core's video block hold a video of the service, beside ordinary ones.
import {
	type BlockAttributeValues,
	type BlockDeprecation,
	type BlockSettings,
	type BlockType,
	store as blocksStore,
	getBlockType,
	__experimentalSanitizeBlockAttributes as sanitizeBlockAttributes,
} from '@veltrane/blocks';
import { dispatch } from '@veltrane/data';
import { addFilter, hasFilter } from '@veltrane/hooks';
import type { MediaUploadPayload } from '@veltrane/host';
import { type CoreVideoAttributes, hostedAttributes } from './attributes';
import { getHosting } from './hosting';
import { type Save, withReelixSave } from './save';

const NAME = 'core/video';
const FILTER = 'blocks.registerBlockType';
const NAMESPACE = 'tessaro-mobile/add-reelix-support';

/** What an ordinary version has read lacks the defaults that a player's address is made of. */
const leadingHere = (version: BlockDeprecation): BlockDeprecation => ({
	...version,
	migrate: (attributes) => sanitizeBlockAttributes(NAME, attributes),
});

function extend(type: BlockType, edit: BlockSettings['edit']): BlockType {
	const { apiVersion, attributes, deprecated = [], save, supports } = type;
	return {
		...type,
		...(edit && { edit }),
		// Named twice: they come first in a comment, and their schemas hold.
		attributes: Object.assign({}, hostedAttributes, attributes, hostedAttributes),
		save: withReelixSave(save as Save) as BlockType['save'],
		// An ordinary video that was saved elsewhere has its settings in its markup alone.
		deprecated: [
			{ apiVersion, attributes, save, supports, isStillWritten: true },
			...deprecated,
		].map(leadingHere),
		getUploadChanges: (video: CoreVideoAttributes, end: MediaUploadPayload) =>
			getHosting(video, video.src, video.src || video.id ? end : undefined),
	};
}

/** Extends the block for the life of the runtime; a view makes hosted videos editable. */
export function extendVideoBlock(edit?: BlockSettings['edit']): void {
	if (hasFilter(FILTER, NAMESPACE)) {
		return;
	}
	addFilter(FILTER, NAMESPACE, (type: BlockType, name: string, earlierVersion: unknown) =>
		name === NAME && !earlierVersion ? extend(type, edit) : type,
	);
	// An earlier mount, for a site without the service, has registered it already.
	if (getBlockType(NAME)) {
		dispatch(blocksStore).reapplyBlockTypeFilters();
	}
}

export const isReelixBlockBasedOnAttributes = (attributes: BlockAttributeValues): boolean =>
	Boolean(attributes.guid) &&
	Array.isArray(attributes.reelixTracks) &&
	typeof attributes.isReelixExample === 'boolean';

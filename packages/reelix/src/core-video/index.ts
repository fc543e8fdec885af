// Extends the core's video block, so that it can also hold a video of the service.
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

/**
 * Makes a version of the ordinary video block add the default attributes when it reads a block. If the block
 * gets a hosted video, the address of the player is made from these attributes.
 */
const withDefaults = (version: BlockDeprecation): BlockDeprecation => ({
	...version,
	migrate: (attributes) => sanitizeBlockAttributes(NAME, attributes),
});

function extend(type: BlockType, edit: BlockSettings['edit']): BlockType {
	const { apiVersion, attributes, deprecated = [], save, supports } = type;
	return {
		...type,
		...(edit && { edit }),
		// `hostedAttributes` appears twice: the first puts its attributes ahead of the others in the block's
		// comment, the second makes its schemas override the core's.
		attributes: Object.assign({}, hostedAttributes, attributes, hostedAttributes),
		save: withReelixSave(save as Save) as BlockType['save'],
		// Reads ordinary videos as other editors save them, which is with their settings in the markup alone.
		deprecated: [
			{ apiVersion, attributes, save, supports, isStillWritten: true },
			...deprecated,
		].map(withDefaults),
		getUploadChanges: (video: CoreVideoAttributes, end: MediaUploadPayload) =>
			getHosting(video, video.src, video.src || video.id ? end : undefined),
	};
}

/**
 * Extends the block for the lifetime of the runtime. Without `edit`, hosted videos can be read and saved, but
 * not edited.
 */
export function extendVideoBlock(edit?: BlockSettings['edit']): void {
	if (hasFilter(FILTER, NAMESPACE)) {
		return;
	}
	addFilter(FILTER, NAMESPACE, (type: BlockType, name: string, earlierVersion: unknown) =>
		name === NAME && !earlierVersion ? extend(type, edit) : type,
	);
	// The block is already registered if the runtime was mounted before for a site without the service.
	if (getBlockType(NAME)) {
		dispatch(blocksStore).reapplyBlockTypeFilters();
	}
}

export const isReelixBlockBasedOnAttributes = (attributes: BlockAttributeValues): boolean =>
	Boolean(attributes.guid) &&
	Array.isArray(attributes.reelixTracks) &&
	typeof attributes.isReelixExample === 'boolean';

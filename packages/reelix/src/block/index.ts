// Must be imported before the block type is registered, as it adds the attributes of the type's supports.
import '@veltrane/block-editor/supports';
import { type BlockSettings, announceBlockTypes } from '@veltrane/blocks';
import { getZephraExtensionAvailability } from '@veltrane/zephra/models';
import { figureVersion } from './deprecated';
import { askForGuid } from './guid-of-record';
import { metadata } from './metadata';
import { transforms } from './transforms';
import { getUploadChanges } from './uploads';

const NAME = 'reelix/video';

/**
 * Registers the block if the site offers it. The block saves no markup: the site renders the video from the
 * attributes in the block's comment.
 */
export function registerReelixVideoBlock(edit?: BlockSettings['edit']): void {
	if (!getZephraExtensionAvailability(NAME).available) return;
	const getSettings = (): BlockSettings => ({
		title: metadata.title,
		save: () => null,
		icon: metadata.icon,
		attributes: metadata.attributes,
		transforms,
		deprecated: [figureVersion],
		getUploadChanges,
		completeUpload: askForGuid,
	});
	announceBlockTypes({ [NAME]: () => ({ settings: getSettings() }) }, () => edit);
}

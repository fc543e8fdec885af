// Types gain what they support when they are registered.
import '@veltrane/block-editor/supports';
import { type BlockSettings, type BlockType, registerBlockType } from '@veltrane/blocks';
import { getZephraExtensionAvailability } from '@veltrane/zephra/models';
import { figureVersion } from './deprecated';
import { metadata } from './metadata';
import { transforms } from './transforms';
import { getUploadChanges } from './uploads';

export const { name, title, description, attributes } = metadata;

/** Gives false where the site doesn't offer the block. The site draws it from its comment alone. */
export const registerReelixVideoBlock = (
	edit?: BlockSettings['edit'],
): BlockType | undefined | false =>
	getZephraExtensionAvailability(name).available &&
	registerBlockType(name, {
		...(edit && { edit }),
		title,
		save: () => null,
		icon: metadata.icon,
		attributes,
		transforms,
		deprecated: [figureVersion],
		getUploadChanges,
	});

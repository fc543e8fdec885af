// Types gain what they support when they are registered.
import '@veltrane/block-editor/supports';
import {
	type BlockModel as AnyBlockModel,
	type BlockSettings,
	type BlockType,
	registerBlockType,
	withEdit,
} from '@veltrane/blocks';
import { addFilter } from '@veltrane/hooks';
import { transformationCategory } from './transformation-category';

/** A kind of block that is described as its folder does it. */
export type BlockModel = Required<AnyBlockModel>;

addFilter(
	'blocks.registerBlockType',
	'core/device-editor',
	(type: BlockType, name: string): BlockType =>
		type.transforms && !type.transforms.supportedMobileTransforms
			? {
					...type,
					transforms: {
						...type.transforms,
						supportedMobileTransforms: transformationCategory(name),
					},
				}
			: type,
);

/** Registers a kind of block; a view makes it one that can be edited. */
export const initBlock = (
	{ metadata, settings }: BlockModel,
	edit?: BlockSettings['edit'],
): BlockType | undefined => registerBlockType(metadata, withEdit(settings, edit));

// Must be imported before block types are registered, as it adds the attributes of the types' supports.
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

/** A block type as the folders of this package define it, with `metadata` and `settings`. */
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

/** Registers a block type. Without `edit`, blocks of this type can be read and saved, but not edited. */
export const initBlock = (
	{ metadata, settings }: BlockModel,
	edit?: BlockSettings['edit'],
): BlockType | undefined => registerBlockType(metadata, withEdit(settings, edit));

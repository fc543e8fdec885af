// Types gain what they support when they are registered.
import '@veltrane/block-editor/supports';
import {
	type BlockMetadata,
	type BlockSettings,
	type BlockType,
	announceBlockTypes,
	registerBlockType,
} from '@veltrane/blocks';
import { addFilter } from '@veltrane/hooks';
import { transformationCategory } from './transformation-category';

/** What is known of a kind of block without looking at it: all that a post needs to be read and written. */
export interface BlockModel {
	metadata: BlockMetadata;
	// Each kind has attributes of its own, which a list of kinds can't know.
	// oxlint-disable-next-line typescript/no-explicit-any
	settings: BlockSettings<any>;
}

/** Blocks that come from outside, or under names of their own. */
const NOT_INSERTED = ['core/freeform', 'core/social-link'];

addFilter(
	'blocks.registerBlockType',
	'core/device-editor',
	(type: BlockType, name: string): BlockType =>
		NOT_INSERTED.includes(name) && type.supports?.inserter !== false
			? { ...type, supports: { ...type.supports, inserter: false } }
			: type,
);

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

/** Gives a block the view in which it is edited. Texts in its settings stay getters, so that they follow the language. */
const withEdit = (settings: BlockSettings, edit: BlockSettings['edit']): BlockSettings =>
	edit ? Object.defineProperties({ edit }, Object.getOwnPropertyDescriptors(settings)) : settings;

/** Registers a kind of block; a view makes it one that can be edited. */
export const initBlock = (
	{ metadata, settings }: BlockModel,
	edit?: BlockSettings['edit'],
): BlockType | undefined => registerBlockType(metadata, withEdit(settings, edit));

/** Registers many kinds, each of which is made when somebody first asks for it. */
export const initBlocks = (
	models: Readonly<Record<string, () => BlockModel>>,
	getEdit?: (name: string) => BlockSettings['edit'],
): void =>
	announceBlockTypes(
		Object.fromEntries(
			Object.keys(models).map((name) => [
				name,
				() => {
					const { metadata, settings } = models[name]!();
					return { metadata, settings: withEdit(settings, getEdit?.(name)) };
				},
			]),
		),
	);

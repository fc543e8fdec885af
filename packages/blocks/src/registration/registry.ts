import { dispatch, select } from '@veltrane/data';

import { store } from '../store';
import { valueAt } from '../store/selectors';
import type {
	BlockCollection,
	BlockStyle,
	BlockType,
	BlockVariation,
	VariationScope,
} from '../types';

export const getBlockType = (name: string): BlockType | undefined =>
	select(store).getBlockType(name);

/** Returns all block types in the order of registration. */
export const getBlockTypes = (): BlockType[] => select(store).getBlockTypes();

/** Returns the names of all block types. Doesn't create the types that `announceBlockTypes` has added. */
export const getBlockTypeNames = (): readonly string[] => select(store).getBlockTypeNames();

/** Returns the block type with this name, or the given type itself. */
export const normalizeBlockType = (nameOrType: string | BlockType): BlockType | undefined =>
	typeof nameOrType === 'string' ? getBlockType(nameOrType) : nameOrType;

type NameOrType = string | BlockType | null | undefined;
type FeaturePath = string | readonly string[];

/** Returns the value at this path in the block type's supports, or the default. */
export const getBlockSupport = (
	nameOrType: NameOrType,
	feature: FeaturePath,
	otherwise?: unknown,
) =>
	// A given type is read without the store, as block supports call this function thousands of times while
	// block types are registered.
	typeof nameOrType === 'string'
		? select(store).getBlockSupport(nameOrType, feature, otherwise)
		: (valueAt(nameOrType?.supports, feature) ?? otherwise);

/** Whether the block type's supports, or else the default, enable the feature. */
export const hasBlockSupport = (
	nameOrType: NameOrType,
	feature: FeaturePath,
	otherwise?: unknown,
) => Boolean(getBlockSupport(nameOrType, feature, otherwise));

export const getBlockVariations = (name: string, scope?: VariationScope) =>
	select(store).getBlockVariations(name, scope);

export const getChildBlockNames = (name: string) => select(store).getChildBlockNames(name);
export const hasChildBlocks = (name: string) => select(store).hasChildBlocks(name);
export const hasChildBlocksWithInserterSupport = (name: string) =>
	select(store).hasChildBlocksWithInserterSupport(name);

/** Returns the name of the type of block that the editor adds when it needs an empty one. */
export const getDefaultBlockName = () => select(store).getDefaultBlockName();
export const setDefaultBlockName = (name: string): void => {
	dispatch(store).setDefaultBlockName(name);
};

/** Returns the name of the block type for HTML outside any block. */
export const getFreeformContentHandlerName = () => select(store).getFreeformFallbackBlockName();
export const setFreeformContentHandlerName = (name: string): void => {
	dispatch(store).setFreeformFallbackBlockName(name);
};

/** Returns the name of the block type that stands in for unregistered types. */
export const getUnregisteredTypeHandlerName = () =>
	select(store).getUnregisteredFallbackBlockName();
export const setUnregisteredTypeHandlerName = (name: string): void => {
	dispatch(store).setUnregisteredFallbackBlockName(name);
};

/** Returns the name of the block type that contains other blocks when these are grouped. */
export const getGroupingBlockName = () => select(store).getGroupingBlockName();
export const setGroupingBlockName = (name: string): void => {
	dispatch(store).setGroupingBlockName(name);
};

export const registerBlockStyle = (
	blockNames: string | readonly string[],
	styles: BlockStyle | readonly BlockStyle[],
): void => {
	dispatch(store).addBlockStyles(blockNames, styles);
};

export const unregisterBlockStyle = (
	blockName: string,
	styleNames: string | readonly string[],
): void => {
	dispatch(store).removeBlockStyles(blockName, styleNames);
};

export const registerBlockVariation = (
	blockName: string,
	variations: BlockVariation | readonly BlockVariation[],
): void => {
	dispatch(store).addBlockVariations(blockName, variations);
};

export const unregisterBlockVariation = (
	blockName: string,
	variationNames: string | readonly string[],
): void => {
	dispatch(store).removeBlockVariations(blockName, variationNames);
};

export const registerBlockCollection = (
	namespace: string,
	{ title, icon }: BlockCollection,
): void => {
	dispatch(store).addBlockCollection(namespace, title, icon);
};

/** Whether the block, or the block type, is a synced pattern. */
export const isReusableBlock = (blockOrType?: { name: string } | null): boolean =>
	blockOrType?.name === 'core/block';

/** Whether the block, or the block type, is a template part. */
export const isTemplatePart = (blockOrType?: { name: string } | null): boolean =>
	blockOrType?.name === 'core/template-part';

export { children, node } from './attributes/nodes';
export { getBlockAttributes, parseWithAttributeSchema } from './attributes/read';
export { getCategories, setCategories, updateCategory } from './registration/categories';
export { createClientId } from './creation/client-id';
export {
	__experimentalCloneSanitizedBlock,
	cloneBlock,
	createBlock,
	createBlocksFromInnerBlocksTemplate,
	getBlockFromExample,
} from './creation/factory';
export {
	getAccessibleBlockLabel as __experimentalGetAccessibleBlockLabel,
	getBlockLabel as __experimentalGetBlockLabel,
} from './registration/labels';
export {
	announceBlockTypes,
	type BlockModel,
	withEdit,
	registerBlockType,
	unregisterBlockType,
	unstable__bootstrapServerSideBlockDefinitions,
} from './registration/register-block-type';
export {
	getBlockSupport,
	getBlockType,
	getBlockTypeNames,
	getBlockTypes,
	getBlockVariations,
	getChildBlockNames,
	getDefaultBlockName,
	getFreeformContentHandlerName,
	getGroupingBlockName,
	getUnregisteredTypeHandlerName,
	hasBlockSupport,
	hasChildBlocks,
	hasChildBlocksWithInserterSupport,
	isReusableBlock,
	isTemplatePart,
	registerBlockCollection,
	registerBlockStyle,
	registerBlockVariation,
	setDefaultBlockName,
	setFreeformContentHandlerName,
	setGroupingBlockName,
	setUnregisteredTypeHandlerName,
	unregisterBlockStyle,
	unregisterBlockVariation,
} from './registration/registry';
export {
	__experimentalGetBlockAttributesNamesByRole,
	__experimentalSanitizeBlockAttributes,
} from './attributes/sanitize';
export { withBlockContentContext } from './registration/retired';
export { type PrivateDispatch, type PrivateSelect, store } from './store';
export { isValidIcon, normalizeIconObject } from './store/icons';
export {
	__EXPERIMENTAL_ELEMENTS,
	__EXPERIMENTAL_PATHS_WITH_OVERRIDE,
	__EXPERIMENTAL_STYLE_PROPERTY,
} from './registration/style-properties';
export { doBlocksMatchTemplate, synchronizeBlocksWithTemplate } from './creation/template';
export {
	findTransform,
	getBlockTransforms,
	getPossibleBlockTransformations,
	getTransformsOfType,
	needsOtherParent,
	switchToBlockType,
} from './transforms';
export type * from './types';
export { getUndeclared, setUndeclared } from './attributes/undeclared';
export { arrayOf, earlierVersion, objectOf } from './attributes/typed';
export type {
	AttributesByName,
	AttributesOf,
	RichTextContent,
	SupportAttributes,
} from './attributes/typed';
export { isUnmodifiedBlock, isUnmodifiedDefaultBlock } from './creation/unmodified';
export { parse, type ParseOptions } from './parse/parse';
export { parseAgain } from './parse/parse-again';
export { getBlockDefaultClassName, getBlockMenuDefaultClassName } from './serialize/class-names';
export { getSaveContent, getSaveElement } from './serialize/save';
export { __unstableGetBlockProps, __unstableGetInnerBlocksProps } from './serialize/save-props';
export {
	__unstableSerializeAndClean,
	getBlockContent,
	serialize,
	type SerializeOptions,
} from './serialize/serialize';
export { pasteHandler, type PasteRequest, rawHandler } from './raw-handling';
export { serializeRawBlock } from './serialize/serialize-raw-block';
export { isValidBlockContent, validateBlock } from './validation/validate-block';
export { writesInnerBlocks } from './validation/keeps-content';

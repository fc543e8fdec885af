export { children } from './attributes/nodes';
/** @public */
export { node } from './attributes/nodes';
export { getBlockAttributes } from './attributes/read';
/** @public */
export { parseWithAttributeSchema } from './attributes/read';
export { getCategories, setCategories } from './registration/categories';
/** @public */
export { updateCategory } from './registration/categories';
export { createClientId } from './creation/client-id';
export {
	__experimentalCloneSanitizedBlock,
	cloneBlock,
	copyBlocks,
	createBlock,
	createBlocksFromInnerBlocksTemplate,
} from './creation/factory';
/** @public */
export { getBlockFromExample } from './creation/factory';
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
} from './registration/register-block-type';
/** @public */
export { unstable__bootstrapServerSideBlockDefinitions } from './registration/register-block-type';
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
	isReusableBlock,
	isTemplatePart,
	registerBlockCollection,
	registerBlockStyle,
	registerBlockVariation,
	setDefaultBlockName,
	setFreeformContentHandlerName,
	setGroupingBlockName,
	setUnregisteredTypeHandlerName,
	unregisterBlockVariation,
} from './registration/registry';
/** @public */
export {
	hasChildBlocks,
	hasChildBlocksWithInserterSupport,
	unregisterBlockStyle,
} from './registration/registry';
export { __experimentalSanitizeBlockAttributes } from './attributes/sanitize';
/** @public */
export { __experimentalGetBlockAttributesNamesByRole } from './attributes/sanitize';
/** @public */
export { withBlockContentContext } from './registration/retired';
export { type PrivateDispatch, type PrivateSelect, store } from './store';
export { normalizeIconObject } from './store/icons';
/** @public */
export { isValidIcon } from './store/icons';
export {
	__EXPERIMENTAL_ELEMENTS,
	__EXPERIMENTAL_PATHS_WITH_OVERRIDE,
	__EXPERIMENTAL_STYLE_PROPERTY,
} from './registration/style-properties';
export { flattenBlocks, rebuildBlocks } from './creation/every-block';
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
export { isCommentValue } from './attributes/value-types';
export { readSavedAttribute } from './attributes/matchers';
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
export { getBlockDefaultClassName } from './serialize/class-names';
/** @public */
export { getBlockMenuDefaultClassName } from './serialize/class-names';
export { getSaveContent, getSaveElement } from './serialize/save';
export { __unstableGetBlockProps, __unstableGetInnerBlocksProps } from './serialize/save-props';
export {
	__unstableSerializeAndClean,
	getBlockContent,
	serialize,
	type SerializeOptions,
} from './serialize/serialize';
export { changeAttributes, disarmMade } from './disarm/made-blocks';
export { disarmAttributes, disarmCaption, disarmText } from './disarm/settings';
export { pasteHandler, type PasteRequest, rawHandler } from './raw-handling';
/** @public */
export { serializeRawBlock } from './serialize/serialize-raw-block';
/** @public */
export { isValidBlockContent, validateBlock } from './validation/validate-block';
export { writesInnerBlocks } from './validation/keeps-content';

/*
 * Hooks the block supports into the registration, saving and transformation of blocks, as a side
 * effect of being imported. A type passes through TYPE_FILTERS when it is registered and gets the
 * attributes of the features it supports; on saving, SAVED_FEATURES turn such attributes into
 * props. Three more filters carry properties over to the blocks that a transformation makes. Types
 * have to be registered after this module has run to get the attributes.
 */
import type { BlockType } from '@veltrane/blocks';
import { addFilter } from '@veltrane/hooks';
import { align, withoutWideAlignments } from './features/align';
import { border } from './features/border';
import { color } from './features/color';
import { customClassName } from './features/custom-class-name';
import { groupTypographySupports, migrateLightBlockWrapper } from './earlier-supports';
import type { BlockSupportFeature } from './feature';
import { addGeneratedClassName } from './features/generated-class-name';
import { KEPT_COLORS, KEPT_TYPOGRAPHY, KEPT_PLACE, keepOnTransform } from './keep-on-transform';
import { addLayoutAttribute } from './features/layout';
import { SAVE_FILTER, createBlockSaveFilter } from './save-filter';
import { anchor, ariaLabel } from './features/root-attributes';
import { addSettingsAttribute } from './features/settings';
import { style } from './features/style';
import { fontFamily, fontSize } from './features/typography';

/**
 * Checks the support on the type as the earlier filters left it, so a filter that changes
 * `supports` has to come before this one in TYPE_FILTERS.
 */
const declare =
	({ hasSupport, addAttribute }: BlockSupportFeature) =>
	(type: BlockType): BlockType =>
		hasSupport(type) ? addAttribute(type) : type;

/**
 * The functions that convert each block type when it is registered, by the namespaces of their filters. Saved
 * blocks list their attributes in this order.
 */
const TYPE_FILTERS: Readonly<Record<string, (type: BlockType) => BlockType>> = {
	'core/compat/migrateLightBlockWrapper': migrateLightBlockWrapper,
	'core/compat/groupTypographySupports': groupTypographySupports,
	'core/editor/align/addAttribute': declare(align),
	'core/device-editor/align': withoutWideAlignments,
	'core/anchor/attribute': declare(anchor),
	'core/aria-label/attribute': declare(ariaLabel),
	'core/custom-class-name/attribute': declare(customClassName),
	'core/style/addAttribute': declare(style),
	'core/border/addAttributes': declare(border),
	'core/color/addAttribute': declare(color),
	'core/font/addAttribute': declare(fontSize),
	'core/font-family/addAttribute': declare(fontFamily),
	'core/layout/addAttribute': addLayoutAttribute,
	'core/settings/addAttribute': addSettingsAttribute,
};

/** The features that add to the saved HTML of blocks. Their classes are written in this order. */
const SAVED_FEATURES: readonly BlockSupportFeature[] = [
	align,
	anchor,
	ariaLabel,
	customClassName,
	border,
	color,
	style,
	fontFamily,
	fontSize,
];

const TYPE_FILTER = 'blocks.registerBlockType';
const TRANSFORM_FILTER = 'blocks.switchToBlockType.transformedBlock';

for (const [namespace, filter] of Object.entries(TYPE_FILTERS)) {
	addFilter(TYPE_FILTER, namespace, filter);
}
// Has the default priority, like the removal of empty class names that the next call adds, so it
// is added first for the removal to see its result.
addFilter(SAVE_FILTER, 'core/generated-class-name/save-props', addGeneratedClassName);
createBlockSaveFilter(SAVED_FEATURES);
// When one block becomes two that support the same properties, both get its colours, but just the
// one at index 0 gets its anchor.
addFilter(TRANSFORM_FILTER, 'core/color/addTransforms', keepOnTransform(KEPT_COLORS));
addFilter(TRANSFORM_FILTER, 'core/font-size/addTransforms', keepOnTransform(KEPT_TYPOGRAPHY));
addFilter(TRANSFORM_FILTER, 'core/place/addTransforms', keepOnTransform(KEPT_PLACE));

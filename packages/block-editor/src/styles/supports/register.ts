import type { BlockAttributeValues, BlockType } from '@veltrane/blocks';
import { addFilter } from '@veltrane/hooks';
import { align, withoutWideAlignments } from './features/align';
import { border } from './features/border';
import { color } from './features/color';
import { customClassName } from './features/custom-class-name';
import { groupTypographySupports, migrateLightBlockWrapper } from './earlier-supports';
import type { BlockSupportFeature, RootProps } from './feature';
import { addGeneratedClassName } from './features/generated-class-name';
import { KEPT_COLORS, KEPT_FONT_SIZES, keepOnTransform } from './keep-on-transform';
import { addLayoutAttribute } from './features/layout';
import { perType } from './per-type';
import { anchor, ariaLabel } from './features/root-attributes';
import { style } from './features/style';
import { fontFamily, fontSize } from './features/typography';

const declare =
	({ hasSupport, addAttribute }: BlockSupportFeature) =>
	(type: BlockType): BlockType =>
		hasSupport(type) ? addAttribute(type) : type;

/** What block types get when they are registered. Saved blocks hold their attributes in this order. */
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
};

/** What has a say in saved blocks. Their classes stand in this order. */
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

const savedFeaturesOf = perType((type) =>
	SAVED_FEATURES.filter(({ hasSupport }) => hasSupport(type)),
);

function addSaveProps(
	props: RootProps,
	type: BlockType,
	attributes: BlockAttributeValues,
): RootProps {
	for (const feature of savedFeaturesOf(type)) {
		const isUsed = feature.attributeKeys.some((key) => attributes[key]);
		if (isUsed) feature.addSaveProps(props, type, attributes);
	}
	return props;
}

function removeEmptyClassName(props: RootProps): RootProps {
	if (!props.className) delete props.className;
	return props;
}

const TYPE_FILTER = 'blocks.registerBlockType';
const SAVE_FILTER = 'blocks.getSaveContent.extraProps';
const TRANSFORM_FILTER = 'blocks.switchToBlockType.transformedBlock';

for (const [namespace, filter] of Object.entries(TYPE_FILTERS)) {
	addFilter(TYPE_FILTER, namespace, filter);
}
addFilter(SAVE_FILTER, 'core/editor/hooks', addSaveProps, 0);
addFilter(SAVE_FILTER, 'core/generated-class-name/save-props', addGeneratedClassName);
addFilter(SAVE_FILTER, 'core/editor/hooks', removeEmptyClassName);
addFilter(TRANSFORM_FILTER, 'core/color/addTransforms', keepOnTransform(KEPT_COLORS));
addFilter(TRANSFORM_FILTER, 'core/font-size/addTransforms', keepOnTransform(KEPT_FONT_SIZES));

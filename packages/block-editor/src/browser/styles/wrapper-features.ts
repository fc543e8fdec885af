// The classes and styles that the block supports add to the element around a block in a browser.
import { type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import { useElementSheet } from '../../styles/block-look/use-element-sheet';
import { getTypographyFontSizeValue } from '../../styles/config/fluid-typography';
import type { SettingsTree } from '../../styles/config/types';
import { useAllowedBlockAlignments } from '../../styles/layout';
import { useFontSizes, usePalette } from '../../styles/preset-attributes/use-presets';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';
import type { BlockSupportFeature, RootProps } from '../../styles/supports/feature';
import { align, getAlignmentsOf } from '../../styles/supports/features/align';
import {
	getBackgroundImageClasses,
	hasBackgroundSupport,
	setBackgroundStyleDefaults,
} from '../../styles/supports/features/background';
import { border } from '../../styles/supports/features/border';
import { color } from '../../styles/supports/features/color';
import { hasDimensionsSupport } from '../../styles/supports/features/dimensions';
import { getEditorStyles, style as styleSupport } from '../../styles/supports/features/style';
import { fontSize } from '../../styles/supports/features/typography';
import { joinClasses } from '../../styles/supports/presets/class-names';
import { getFontSize } from '../../styles/supports/presets/find';
import { getPresetSlug } from '../../styles/supports/presets/panel-value';
import { shouldSkipSerialization } from '../../styles/supports/skip-serialization';
import type { WrapperFeature } from './wrapper-filter';

type Block = BlockAttributeValues;

/**
 * Reads settings for the block itself. The wrapper is rendered outside of its block's view, where
 * `useSettings` returns the settings of the parent block.
 */
const useOwnSettings = ({ clientId }: Block, ...paths: string[]) =>
	useSelect(
		(select) => unlock<Selectors>(select(store)).getBlockSettings(clientId, ...paths),
		[clientId, ...paths],
	);

function useColorOf(block: Block) {
	const palette = usePalette(block.clientId);
	return (slug: string | undefined) => palette.find((preset) => preset.slug === slug)?.color;
}

/**
 * Returns the classes that the feature also saves with the block, and those of the given styles that have a
 * value.
 */
function withClasses(feature: BlockSupportFeature, block: Block, style: Record<string, unknown>) {
	const props: RootProps = { style: cleanEmptyObject(style) };
	feature.addSaveProps(props, getBlockType(block.name)!, block);
	return props;
}

function useAlignProps({ name, align: alignment }: Block) {
	const allowed = useAllowedBlockAlignments(getAlignmentsOf(name));
	return allowed.some((entry) => entry.name === alignment)
		? { 'data-align': alignment }
		: undefined;
}

const useStyleProps = (block: Block) => ({
	className: useElementSheet(block),
	style: getEditorStyles(getBlockType(block.name)!, block.style),
});

function useColorProps(block: Block) {
	const { name, textColor, backgroundColor, gradient, style } = block;
	const colorOf = useColorOf(block);
	if (shouldSkipSerialization(name, 'color')) return undefined;
	const paint = (part: string, slug?: string) =>
		shouldSkipSerialization(name, 'color', part) ? undefined : colorOf(slug);
	const props = withClasses(color, block, {
		color: paint('text', textColor),
		backgroundColor: paint('background', backgroundColor),
	});
	if (backgroundColor || gradient || style?.color?.background || style?.color?.gradient) {
		return props;
	}
	return { ...props, className: joinClasses(props.className, getBackgroundImageClasses(style)) };
}

function useFontSizeProps(block: Block) {
	const sizes = useFontSizes(block.clientId);
	const [fluid, layout] = useOwnSettings(block, 'typography.fluid', 'layout');
	const own = block.style?.typography?.fontSize;
	if (shouldSkipSerialization(block.name, 'typography', 'fontSize')) return undefined;
	const size = block.fontSize
		? getFontSize(sizes, block.fontSize, own).size
		: getTypographyFontSizeValue({ size: own }, { typography: { fluid }, layout } as SettingsTree);
	return withClasses(fontSize, block, { fontSize: size });
}

function useBorderProps(block: Block) {
	const colorOf = useColorOf(block);
	if (shouldSkipSerialization(block.name, '__experimentalBorder', 'color')) return undefined;
	const paint = (side: string) =>
		colorOf(getPresetSlug(block.style?.border?.[side]?.color, 'color')) ??
		colorOf(block.borderColor);
	return withClasses(border, block, {
		borderTopColor: paint('top'),
		borderRightColor: paint('right'),
		borderBottomColor: paint('bottom'),
		borderLeftColor: paint('left'),
	});
}

/**
 * An aspect ratio and a minimum height exclude each other. If the block sets one of them, the theme's value
 * for the other is removed.
 */
function getRatioProps({ name, minHeight, style }: Block) {
	if (shouldSkipSerialization(name, 'dimensions', 'aspectRatio')) return undefined;
	if (style?.dimensions?.aspectRatio) {
		return { className: 'has-aspect-ratio', style: { minHeight: 'unset' } };
	}
	return minHeight || style?.dimensions?.minHeight
		? { style: { aspectRatio: 'unset' } }
		: undefined;
}

function getBackgroundProps({ style }: Block) {
	const defaults = setBackgroundStyleDefaults(style.background ?? undefined);
	return defaults && { style: { ...defaults } };
}

export const WRAPPER_FEATURES: readonly WrapperFeature[] = [
	{ ...align, useBlockProps: useAlignProps },
	{ hasSupport: hasBackgroundSupport, attributeKeys: ['style'], useBlockProps: getBackgroundProps },
	{ ...styleSupport, useBlockProps: useStyleProps },
	{ ...color, useBlockProps: useColorProps },
	{
		hasSupport: (name) => hasDimensionsSupport(name, 'aspectRatio'),
		attributeKeys: ['minHeight', 'style'],
		useBlockProps: getRatioProps,
	},
	{ ...fontSize, attributeKeys: ['fontSize', 'style'], useBlockProps: useFontSizeProps },
	{ ...border, useBlockProps: useBorderProps },
];

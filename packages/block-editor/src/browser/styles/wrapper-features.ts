// What the supports give the element round a block in a page.
import {
	type BlockAttributeValues,
	__EXPERIMENTAL_ELEMENTS as ELEMENTS,
	getBlockType,
} from '@veltrane/blocks';
import { useInstanceId } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { compileCSS } from '@veltrane/style-rules';
import { useMemo } from 'react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import { useStyleOverride } from '../../styles/block-look/use-style-override';
import { getTypographyFontSizeValue } from '../../styles/config/fluid-typography';
import type { SettingsTree, StyleTree } from '../../styles/config/types';
import { useAllowedBlockAlignments } from '../../styles/layout';
import { useFontSizes, usePalette } from '../../styles/preset-attributes/use-presets';
import { scopeSelector } from '../../styles/sheet/selectors';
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

/** The wrapper lies outside its block's view, where `useSettings` would answer for the block around. */
const useOwnSettings = ({ clientId }: Block, ...paths: string[]) =>
	useSelect(
		(select) => unlock<Selectors>(select(store)).getBlockSettings(clientId, ...paths),
		[clientId, ...paths],
	);

function useColorOf(block: Block) {
	const palette = usePalette(block.clientId);
	return (slug: string | undefined) => palette.find((preset) => preset.slug === slug)?.color;
}

/** The classes that the feature saves, with those of the styles that hold something. */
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

/** The elements that a block may style, by the feature of the colour support that each belongs to. */
const STYLED_ELEMENTS = {
	button: ['button'],
	link: ['link'],
	heading: ['heading', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6'],
};

const getElementSheet = (name: string, elements: StyleTree['elements'], scope: string): string =>
	Object.entries(STYLED_ELEMENTS)
		.flatMap(([feature, names]) => (shouldSkipSerialization(name, 'color', feature) ? [] : names))
		.map((element) => {
			const own = elements?.[element];
			const hover = element === 'link' ? (own?.[':hover'] as StyleTree) : undefined;
			const selector = scopeSelector(scope, ELEMENTS[element]!);
			return compileCSS(own, { selector }) + compileCSS(hover, { selector: `${selector}:hover` });
		})
		.join('');

function useStyleProps({ name, clientId, style }: Block) {
	const className = useInstanceId(useStyleProps, 'vt-elements');
	const { elements } = style;
	const css = useMemo(
		() => getElementSheet(name, elements, `.editor-styles-wrapper .${className}`),
		[name, elements, className],
	);
	// By its block, so that the sheet of an inner block comes after that of its container.
	useStyleOverride({ css, clientId });
	return { className, style: getEditorStyles(getBlockType(name)!, style) };
}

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

/** A ratio and a least height would fight: the one that the block has takes back the theme's other. */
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

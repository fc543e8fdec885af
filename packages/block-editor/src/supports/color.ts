/*
 * Turns a block's colour attributes into the classes of its saved markup, in two ways that share
 * `getClasses`. The feature `color` declares the attributes and adds classes to the props of a
 * block, except for what its type skips. `getColorClassesAndStyles` serves blocks that style an
 * inner element: it takes no type, skips nothing and returns inline styles too. A preset gets a
 * class with its slug, while a custom colour gets just a general one such as has-text-color.
 */
import { type BlockAttributeValues, type BlockType, getBlockSupport } from '@veltrane/blocks';
import { getColorClassName, getGradientClass, joinClasses } from './class-names';
import { type BlockSupportFeature, declareAttributes } from './feature';
import { shouldSkipSerialization } from './skip-serialization';
import { getInlineStyles } from './style';

interface ColorSupport {
	text?: boolean;
	background?: boolean;
	gradients?: boolean;
	link?: boolean;
}

/** What a type says about colours; `true` alone stands for text and background. */
const getSupport = (type: string | BlockType): ColorSupport | undefined =>
	(getBlockSupport(type, 'color') || undefined) as ColorSupport | undefined;

/**
 * Just an explicit false turns text colours off: for `true`, `support.text` is undefined and
 * counts as supported.
 */
export const hasTextColorSupport = (type: string | BlockType): boolean => {
	const support = getSupport(type);
	return support !== undefined && support.text !== false;
};

export const hasBackgroundColorSupport = (type: string | BlockType): boolean => {
	const support = getSupport(type);
	return support !== undefined && support.background !== false;
};

/**
 * Unlike text and background, gradients have to be asked for, so `true` alone gives none.
 */
export const hasGradientSupport = (type: string | BlockType): boolean =>
	Boolean(getSupport(type)?.gradients);

/**
 * A type with text and background set to false still counts if it has gradients or link colours.
 */
function hasColorSupport(type: string | BlockType): boolean {
	const support = getSupport(type);
	if (!support) return false;
	const { text, background, gradients, link } = support;
	return text !== false || background !== false || gradients === true || link === true;
}

type ColorFeature = keyof ColorSupport;

interface ClassRules {
	isSaved(feature: ColorFeature): boolean;
	hasGradients: boolean;
	/** Whether a gradient takes the place of the background's own colour. */
	isCovered: boolean;
}

function getClasses(
	{ textColor, backgroundColor, gradient, style }: BlockAttributeValues,
	{ isSaved, hasGradients, isCovered }: ClassRules,
): string | undefined {
	const custom = style?.color ?? {};
	// A gradient counts as a background only where gradients are supported, so a leftover
	// `gradient` attribute alone doesn't bring has-background.
	const hasBackground =
		backgroundColor || custom.background || (hasGradients && (gradient || custom.gradient));
	return joinClasses(
		isSaved('text') && getColorClassName('color', textColor),
		isSaved('gradients') && getGradientClass(gradient),
		isSaved('background') && !isCovered && getColorClassName('background-color', backgroundColor),
		isSaved('text') && (textColor || custom.text) && 'has-text-color',
		(isSaved('background') || isSaved('gradients')) && hasBackground && 'has-background',
		isSaved('link') && style?.elements?.link?.color && 'has-link-color',
	);
}

/** The colours of a block's text, background and links. */
export const color: BlockSupportFeature = {
	hasSupport: hasColorSupport,
	attributeKeys: ['backgroundColor', 'textColor', 'gradient', 'style'],
	addAttribute: (type) =>
		declareAttributes(type, {
			backgroundColor: { type: 'string' },
			textColor: { type: 'string' },
			...(hasGradientSupport(type) && { gradient: { type: 'string' } }),
		}),
	addSaveProps(props, type, attributes) {
		if (shouldSkipSerialization(type, 'color')) return props;
		const hasGradients = hasGradientSupport(type);
		// Just a custom gradient hides the background's preset class here; with a preset gradient,
		// both classes are saved.
		const className = getClasses(attributes, {
			isSaved: (feature) => !shouldSkipSerialization(type, 'color', feature),
			hasGradients,
			isCovered: hasGradients && Boolean(attributes.style?.color?.gradient),
		});
		return { ...props, className: joinClasses(props.className, className) };
	},
};

/** For blocks that save their colours on an element inside. */
export function getColorClassesAndStyles(attributes: BlockAttributeValues) {
	// Here a preset gradient hides the background's preset class as well.
	const { gradient, style } = attributes;
	return {
		className: getClasses(attributes, {
			isSaved: () => true,
			hasGradients: true,
			isCovered: Boolean(gradient || style?.color?.gradient),
		}),
		style: getInlineStyles({ color: style?.color }),
	};
}

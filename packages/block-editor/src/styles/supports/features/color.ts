/*
 * Decides which colour attributes a block type gets and which colour classes its blocks are saved
 * with. Both ways to save go through `getClasses`: `addSaveProps` for the outermost element, bound
 * by the type's rules, and `getColorClassesAndStyles` for an inner one, without a type. On the
 * outermost element, custom colour values are left to the feature `style`, so only classes are
 * added here.
 */
import { type BlockAttributeValues, type BlockType, getBlockSupport } from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { getColorClassName, getGradientClass, joinClasses } from '../presets/class-names';
import { type BlockSupportFeature, declareAttributes } from '../feature';
import { shouldSkipSerialization } from '../skip-serialization';
import { getInlineStyles } from './style';

/**
 * Text and background count as supported unless they are `false`, gradients and links only if they
 * are set.
 */
interface ColorSupport {
	text?: boolean;
	background?: boolean;
	gradients?: boolean;
	link?: boolean;
}

/** Returns a block type's colour support. The value `true` stands for text and background colours. */
const getSupport = (type: string | BlockType): ColorSupport | undefined =>
	(getBlockSupport(type, 'color') || undefined) as ColorSupport | undefined;

export const hasTextColorSupport = (type: string | BlockType): boolean => {
	const support = getSupport(type);
	return support !== undefined && support.text !== false;
};

export const hasBackgroundColorSupport = (type: string | BlockType): boolean => {
	const support = getSupport(type);
	return support !== undefined && support.background !== false;
};

/**
 * `color: true` gives no gradients, as the value `true` has no member `gradients`.
 */
export const hasGradientSupport = (type: string | BlockType): boolean =>
	Boolean(getSupport(type)?.gradients);

export const hasLinkColorSupport = (type: string | BlockType): boolean =>
	Boolean(getSupport(type)?.link);

/**
 * `{ text: false, background: false }` is no colour support, but with `gradients: true` added it
 * is.
 */
function hasColorSupport(type: string | BlockType): boolean {
	const support = getSupport(type);
	if (!support) return false;
	const { text, background, gradients, link } = support;
	return text !== false || background !== false || gradients === true || link === true;
}

/** The colours for which a block gets classes. */
type ToldColors = Required<ColorSupport>;

/**
 * A covered background loses the class of its preset colour but keeps `has-background`. The
 * callers decide what covers it: on the outermost element only a custom gradient does, on an inner
 * one also a preset.
 */
function getClasses(
	{ textColor, backgroundColor, gradient, style }: BlockAttributeValues,
	told: ToldColors,
	{ hasBackground, isCovered }: { hasBackground: unknown; isCovered: unknown },
): string | undefined {
	return joinClasses(
		told.text && getColorClassName('color', textColor),
		told.gradients && getGradientClass(gradient),
		told.background && !isCovered && getColorClassName('background-color', backgroundColor),
		told.text && (textColor || style?.color?.text) && 'has-text-color',
		(told.background || told.gradients) && hasBackground && 'has-background',
		told.link && style?.elements?.link?.color && 'has-link-color',
	);
}

/**
 * Worked out once for each type object, so later changes to the same object's supports have no
 * effect here.
 */
const rulesOf = withWeakMapCache((type: BlockType) => {
	const isTold = (feature: keyof ColorSupport) => !shouldSkipSerialization(type, 'color', feature);
	return {
		isSkipped: shouldSkipSerialization(type, 'color'),
		hasGradients: hasGradientSupport(type),
		told: {
			text: isTold('text'),
			background: isTold('background'),
			gradients: isTold('gradients'),
			link: isTold('link'),
		},
	};
});

/** The colours of a block's text, background and links. */
export const color: BlockSupportFeature = {
	hasSupport: hasColorSupport,
	attributeKeys: ['backgroundColor', 'textColor', 'gradient', 'style'],
	// Both colours are declared even if the type supports just one of them. Spreading `false` adds
	// nothing, so `gradient` is left out without its support.
	addAttribute: (type) =>
		declareAttributes(type, {
			backgroundColor: { type: 'string' },
			textColor: { type: 'string' },
			...(hasGradientSupport(type) && { gradient: { type: 'string' } }),
		}),
	addSaveProps(props, type, attributes) {
		const { isSkipped, hasGradients, told } = rulesOf(type);
		if (isSkipped) return;
		const custom = attributes.style?.color;
		// A gradient left over on a type without gradient support doesn't count as a background.
		const gradient = hasGradients && (attributes.gradient || custom?.gradient);
		const className = getClasses(attributes, told, {
			hasBackground: attributes.backgroundColor || custom?.background || gradient,
			isCovered: hasGradients && custom?.gradient,
		});
		props.className = joinClasses(props.className, className);
	},
};

const ALL_COLORS: ToldColors = { text: true, background: true, gradients: true, link: true };

/** Returns the classes and style for blocks that save their colours on an inner element. */
export function getColorClassesAndStyles(attributes: BlockAttributeValues) {
	// No type is passed, so support isn't checked: the calling block must have the colours it
	// passes on.
	const { backgroundColor, gradient, style } = attributes;
	const isCovered = gradient || style?.color?.gradient;
	return {
		className: getClasses(attributes, ALL_COLORS, {
			hasBackground: backgroundColor || style?.color?.background || isCovered,
			isCovered,
		}),
		style: getInlineStyles({ color: style?.color }),
	};
}

/*
 * Builds the CSS that spaces the children of each layout type. getLayoutStyles first settles on
 * one gap, then writes the spacing rules with it, and for the body selector adds base rules such
 * as each type's display mode. Without a gap the spacing rules are left out, but the base rules of
 * the body stay.
 */
import type { StyleTree } from '../config/types';
import { LAYOUT_DEFINITIONS, type LayoutDefinitions, toLayoutRule } from '../layout/definitions';
import { DEFAULT_GAP, getGapCSSValue } from '../layout/gap';
import { ROOT_BLOCK_SELECTOR, ROOT_CSS_PROPERTIES_SELECTOR } from './selectors';

interface LayoutRuleOptions {
	layoutDefinitions?: LayoutDefinitions;
	style?: StyleTree;
	selector: string;
	hasBlockGapSupport?: boolean;
	hasFallbackGapSupport?: boolean;
	fallbackGapValue?: string;
}

/**
 * With fallbacks on, the body falls back to DEFAULT_GAP, while other blocks use fallbackGapValue
 * only when gaps aren't supported: .b with a fallback of 2em and no support gets 2em.
 */
function getGap(options: LayoutRuleOptions): string | null | undefined {
	const { style, selector, hasBlockGapSupport, hasFallbackGapSupport, fallbackGapValue } = options;
	const gap = hasBlockGapSupport ? getGapCSSValue(style?.spacing?.blockGap) : null;
	if (!hasFallbackGapSupport) return gap;
	if (selector === ROOT_BLOCK_SELECTOR) return gap || DEFAULT_GAP;
	return hasBlockGapSupport ? gap : fallbackGapValue;
}

function getSpacingRules(options: LayoutRuleOptions, gap: string): string[] {
	const { layoutDefinitions = LAYOUT_DEFINITIONS, selector, hasBlockGapSupport } = options;
	const block = selector === ROOT_BLOCK_SELECTOR ? '' : selector;
	// The class is-layout-flex on .b gives .b-is-layout-flex with gap support, but
	// :where(.b.is-layout-flex) without it, which has no specificity, so a plain class rule
	// overrides it.
	const place = (target: string) => {
		if (!hasBlockGapSupport) return `:where(${block}.${target})`;
		return block ? `${block}-${target}` : `.${target}`;
	};
	const rules = Object.values(layoutDefinitions)
		// Flex and grid layouts get a gap even in themes that don't support gaps.
		.filter(({ name }) => hasBlockGapSupport || name === 'flex' || name === 'grid')
		.flatMap(({ className, spacingStyles = [] }) =>
			spacingStyles.map((style) =>
				toLayoutRule(place(className + (style.selector ?? '')), style.rules, gap),
			),
		);
	return hasBlockGapSupport && !block
		? [...rules, toLayoutRule(ROOT_CSS_PROPERTIES_SELECTOR, { '--vt--style--block-gap': gap })]
		: rules;
}

/**
 * The empty text for other display modes vanishes when the rules are joined.
 */
const getBaseRules = (definitions: LayoutDefinitions = LAYOUT_DEFINITIONS): string[] =>
	Object.values(definitions).flatMap(({ className, displayMode = '', baseStyles = [] }) => [
		['block', 'flex', 'grid'].includes(displayMode)
			? `${ROOT_BLOCK_SELECTOR} .${className} { display:${displayMode}; }`
			: '',
		...baseStyles.map(({ selector = '', rules }) =>
			toLayoutRule(`.${className}${selector}`, rules),
		),
	]);

/**
 * Returns the rules for the gaps of each layout type; for the root selector, also the base rules of all
 * layout types.
 */
export function getLayoutStyles(options: LayoutRuleOptions): string {
	const gap = getGap(options);
	return [
		...(gap ? getSpacingRules(options, gap) : []),
		...(options.selector === ROOT_BLOCK_SELECTOR ? getBaseRules(options.layoutDefinitions) : []),
	].join('');
}

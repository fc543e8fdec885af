import { getSpacingPresetCssVar } from '../supports/presets/spacing';
import { shouldSkipSerialization } from '../supports/skip-serialization';
import { LAYOUT_DEFINITIONS, appendSelectors, toLayoutRule } from './definitions';
import type { LayoutStyleOptions } from './types';

/** The gap between rows (`top`) and between columns (`left`). */
interface GapSides {
	top?: string;
	left?: string;
}

export type BlockGap = string | GapSides | null;

export const DEFAULT_GAP = '0.5em';

export function getGapBoxControlValueFromStyle(gap: BlockGap | undefined): GapSides | null {
	if (!gap) return null;
	return typeof gap === 'string' ? { top: gap, left: gap } : { top: gap.top, left: gap.left };
}

/** Writes a gap as a CSS value, with the default for a missing side; null when there is no gap. */
export function getGapCSSValue(gap: BlockGap | undefined, defaultValue = '0'): string | null {
	const sides = getGapBoxControlValueFromStyle(gap);
	if (!sides) return null;
	const row = getSpacingPresetCssVar(sides.top) ?? defaultValue;
	const column = getSpacingPresetCssVar(sides.left) ?? defaultValue;
	return row === column ? row : `${row} ${column}`;
}

/** The CSS rules that put the gap between a container's inner blocks. */
export function getBlockGapCSS(
	selector: string,
	definitions = LAYOUT_DEFINITIONS,
	layoutType: string,
	gap: string | null | undefined,
): string {
	if (!gap) return '';
	return (definitions[layoutType]?.spacingStyles ?? [])
		.map((style) =>
			toLayoutRule(appendSelectors(selector, style.selector?.trim()), style.rules, gap),
		)
		.join('');
}

/** The CSS rules for the gap from a block's own style. Stacked blocks have a gap between rows only. */
export function getOwnGapCSS(layoutType: string, options: LayoutStyleOptions): string {
	const { selector, style, blockName = '', hasBlockGapSupport, layoutDefinitions } = options;
	if (!hasBlockGapSupport || shouldSkipSerialization(blockName, 'spacing', 'blockGap')) return '';
	const sides = getGapBoxControlValueFromStyle(style?.spacing?.blockGap);
	const isStacked = layoutType === 'default' || layoutType === 'constrained';
	const gap = getGapCSSValue(isStacked ? sides?.top : sides, DEFAULT_GAP);
	return getBlockGapCSS(selector, layoutDefinitions, layoutType, gap);
}

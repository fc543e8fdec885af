import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { setThemeFileUris } from '../config/theme-files';
import type { GlobalStylesConfig } from '../config/types';
import type { BlockSelectorTable } from './block-selectors';
import { toCustomProperties, toSvgFilters } from './presets';
import { appendToSelector, scopeSelector } from './selectors';
import { levelled, toStyles } from './to-styles';

/** A style sheet for the canvas, or SVG drawings (`assets`) that style sheets refer to. */
export interface EditorStyle {
	id?: string;
	css?: string;
	/** The address that relative addresses in the style sheet are resolved against. */
	baseURL?: string;
	/** Selectors that stay as they are, instead of being limited to the canvas. */
	ignoredSelectors?: readonly (string | RegExp)[];
	assets?: string | readonly string[];
	__unstableType?: string;
	isGlobalStyles?: boolean;
}

/** Converts a block type's custom CSS, in which "&" stands for the block's selector, to plain rules. */
export function processCSSNesting(css: string, blockSelector: string): string {
	const rule = (selector: string, text: string) => `${levelled(selector)}{${text.trim()}}`;
	return css
		.split('&')
		.map((piece) => {
			if (!piece.includes('{')) return rule(blockSelector, piece);
			const [, nested, inside = '', after = ''] = /^([^{]*)\{([^{}]*)\}?([^{]*)$/.exec(piece) ?? [];
			if (nested === undefined) return '';
			const selector = nested.startsWith(' ')
				? scopeSelector(blockSelector, nested)
				: appendToSelector(blockSelector, nested);
			return rule(selector, inside) + (after.trim() && rule(blockSelector, after));
		})
		.join('');
}

/**
 * Copies a separator's background colour to its text colour: a separator is drawn as a border, which takes
 * the text colour.
 */
function withSeparatorColor(config: GlobalStylesConfig): GlobalStylesConfig {
	const path = ['styles', 'blocks', 'core/separator'];
	const read = (...keys: string[]) => getValueFromObjectPath(config, [...path, ...keys]);
	const background = read('color', 'background');
	return background && !read('color', 'text') && !read('border', 'color')
		? setImmutably(config, [...path, 'color', 'text'], background)
		: config;
}

/**
 * Returns all style sheets and drawings that the canvas needs to show the configuration's styles, in their
 * order.
 */
export function getGlobalStylesOutput(
	stored: GlobalStylesConfig,
	table: BlockSelectorTable,
	{ disableLayoutStyles = false, disableRootPadding = false } = {},
): EditorStyle[] {
	const config = withSeparatorColor(setThemeFileUris(stored, stored._links?.['vt:theme-file']));
	const ofBlocks = Object.entries(table).flatMap(([name, block]) => {
		const css = config.styles?.blocks?.[name]?.css;
		return css && block ? [{ css: processCSSNesting(css, block.selector) }] : [];
	});
	return [
		{ css: toCustomProperties(config, table) },
		{ css: toStyles(config, table, true, false, disableLayoutStyles, disableRootPadding) },
		{ css: config.styles?.css ?? '' },
		{ assets: toSvgFilters(config, table), __unstableType: 'svg' },
		...ofBlocks,
	].map((style) => ({ ...style, isGlobalStyles: true }));
}

import { __EXPERIMENTAL_STYLE_PROPERTY as STYLE_PROPERTIES } from '@veltrane/blocks';
import { getCSSRules } from '@veltrane/style-rules';
import { getValueFromObjectPath } from '../../store/object-path';
import { getTypographyFontSizeValue } from '../config/fluid-typography';
import { isPathReference } from '../config/references';
import type { GlobalStylesConfig, StyleTree } from '../config/types';
import { toClass } from '../supports/presets/class-names';
import { type FeatureSelectors, ROOT_BLOCK_SELECTOR } from './selectors';

/** Writes a CSS rule; an empty text when there are no declarations. */
export const toRule = (selector: string, declarations: readonly string[]): string =>
	declarations.length > 0 ? `${selector}{${declarations.join(';')};}` : '';

/**
 * Converts a reference to a CSS variable. Its slug isn't converted to kebab case, unlike that of references
 * in blocks' styles.
 */
const toCssVariableValue = (value: unknown): unknown =>
	typeof value === 'string' && value.startsWith('var:')
		? `var(--vt--${value.slice('var:'.length).replaceAll('|', '--')})`
		: value;

const toName = (key: string) => (key.startsWith('--') ? key : toClass(key));

const declare = (key: string, value: unknown): string[] =>
	value ? [`${toName(key)}: ${toCssVariableValue(value) as string}`] : [];

/** The declarations that appear only in style sheets, never in a block's inline style. */
function getSheetOnlyDeclarations(styles: StyleTree, hasRootPadding: boolean): string[] {
	return Object.entries(STYLE_PROPERTIES).flatMap(([key, property]) => {
		const { value: path, properties, rootOnly, useEngine } = property;
		if (useEngine || path[0] === 'elements' || (rootOnly && !hasRootPadding)) return [];
		const value = getValueFromObjectPath(styles, path);
		if (!properties) return declare(key, value);
		return Object.entries(properties).flatMap(([name, side]) =>
			declare(name, getValueFromObjectPath(value, side)),
		);
	});
}

/** Returns the CSS declarations of a style, each as "property: value". */
export function getStylesDeclarations(
	styles: StyleTree = {},
	selector = '',
	useRootPaddingAlign = false,
	config: GlobalStylesConfig = {},
	disableRootPadding = false,
): string[] {
	const isRoot = selector === ROOT_BLOCK_SELECTOR;
	const skipsPadding = isRoot && (useRootPaddingAlign || disableRootPadding);
	const declarations = getCSSRules(styles).flatMap(({ key, value: stored }) => {
		if (skipsPadding && key.startsWith('padding')) return [];
		let value = stored;
		if (isPathReference(stored)) {
			value = toCssVariableValue(getValueFromObjectPath(config, stored.ref));
			if (!value || isPathReference(value)) return [];
		}
		if (key === 'fontSize') {
			value = getTypographyFontSizeValue({ size: value as string }, config.settings);
		}
		const declaration = `${toName(key)}: ${String(value)}`;
		return key === 'aspectRatio' ? ['min-height: unset', declaration] : [declaration];
	});
	return [...getSheetOnlyDeclarations(styles, isRoot && useRootPaddingAlign), ...declarations];
}

/**
 * Splits a style in two: the declarations of features that have selectors of their own, by selector, and the
 * remaining styles.
 */
export function splitFeatureDeclarations(selectors: FeatureSelectors = {}, styles: StyleTree) {
	const bySelector = new Map<string, string[]>();
	const rest: Record<string, unknown> = { ...styles };
	const add = (selector: string, style: StyleTree) =>
		bySelector.set(selector, [
			...(bySelector.get(selector) ?? []),
			...getStylesDeclarations(style),
		]);
	for (const [feature, entry] of Object.entries(selectors)) {
		if (feature === 'root' || !entry || !rest[feature]) continue;
		const { root, ...parts } = typeof entry === 'string' ? { root: entry } : entry;
		for (const [part, selector] of Object.entries<string | undefined>(parts)) {
			const { [part]: value, ...others } = rest[feature] as Record<string, unknown>;
			if (!value || !selector) continue;
			add(selector, { [feature]: { [part]: value } });
			rest[feature] = others;
		}
		if (!root) continue;
		add(root, { [feature]: rest[feature] });
		delete rest[feature];
	}
	return { features: [...bySelector], rest: rest as StyleTree };
}

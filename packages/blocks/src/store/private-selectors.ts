/*
 * Looks up stored metadata, settings and bindings sources, and works out which style keys a block
 * type or the root supports. For a block type the keys come from its `supports`, for the root from
 * a fixed list; both then pass through the same filter by element. Metadata and settings are kept
 * as functions that are called here, so a read can start work that was put off until then.
 */
import { createSelector } from '@veltrane/data';

import { __EXPERIMENTAL_STYLE_PROPERTY } from '../registration/style-properties';
import type { BlockSupports } from '../types';
import type { AnnouncedBlockType, BlocksState } from './reducer';
import { getBlockType, valueAt } from './selectors';

const ROOT_STYLES: readonly string[] = [
	'background',
	'backgroundColor',
	'color',
	'linkColor',
	'captionColor',
	'buttonColor',
	'headingColor',
	'fontFamily',
	'fontSize',
	'fontStyle',
	'fontWeight',
	'lineHeight',
	'padding',
	'contentSize',
	'wideSize',
	'blockGap',
	'textDecoration',
	'textTransform',
	'letterSpacing',
];

const TEXT_ELEMENTS = ['heading', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'button', 'caption', 'text'];

/**
 * An unknown name gives undefined, as there is no function to call.
 */
export const getBootstrappedBlockType = (state: BlocksState, name: string) =>
	state.bootstrappedBlockTypes[name]?.();
/** Whether the block type with this name is still the one that `finished` creates. */
export const isAnnounced = (
	state: BlocksState,
	name: string,
	finished: AnnouncedBlockType['finished'],
) => state.blockTypes[name] === finished;
/** Returns the settings of all registered block types as they were given, before any filter. */
export const getUnprocessedBlockTypes = createSelector(
	({ unprocessedBlockTypes }: BlocksState) =>
		Object.fromEntries(
			Object.keys(unprocessedBlockTypes).map((name) => [name, unprocessedBlockTypes[name]!()]),
		),
	(state: BlocksState) => [state.unprocessedBlockTypes],
);
export const getAllBlockBindingsSources = (state: BlocksState) => state.blockBindingsSources;
export const getBlockBindingsSource = (state: BlocksState, name: string) =>
	state.blockBindingsSources[name];

/**
 * Returns the keys of the styles that a block type supports, or those of the root styles if no name is given.
 */
export const getSupportedStyles = createSelector(
	(state: BlocksState, name?: string, element?: string): string[] => {
		const type = name ? getBlockType(state, name) : undefined;
		// A name without a block type must not fall through to the root styles.
		if (name && !type) return [];
		const styles = type ? stylesSupportedBy(type.supports) : ROOT_STYLES;
		// With neither name nor element, 16 of the 19 root styles remain, as `textDecoration`,
		// `textTransform` and `letterSpacing` need a fitting element.
		return styles.filter((style) => isOfElement(style, element, !name));
	},
	(state: BlocksState, name?: string) => [name && state.blockTypes[name]],
);

function stylesSupportedBy(supports: BlockSupports | undefined): string[] {
	const styles: string[] = [];
	if (valueAt(supports, 'spacing.blockGap')) styles.push('blockGap');
	if (supports?.shadow) styles.push('shadow');
	for (const [style, { support, requiresOptOut }] of Object.entries(
		__EXPERIMENTAL_STYLE_PROPERTY,
	)) {
		// A style that requires opting out is on as soon as the first key of its path is declared,
		// unless its value is exactly false. With the path ['a', 'b'], `{ a: {} }` turns it on,
		// but `{ a: { b: false } }` and `{}` don't.
		const isOn =
			valueAt(supports, support) ||
			(requiresOptOut && support[0]! in (supports ?? {}) && valueAt(supports, support) !== false);
		if (isOn) styles.push(style);
	}
	return styles;
}

function isOfElement(style: string, element: string | undefined, isRoot: boolean): boolean {
	// This stands before the check for the root, so that headings lose the font size for block
	// types too.
	if (style === 'fontSize') return element !== 'heading';
	if (!isRoot) return true;
	if (style === 'textDecoration') return element === 'link';
	if (style === 'textTransform' || style === 'letterSpacing') {
		return element !== undefined && TEXT_ELEMENTS.includes(element);
	}
	return true;
}

// Splits a configuration into nodes: the styles, or the settings, that belong to one selector.
import { __EXPERIMENTAL_ELEMENTS as ELEMENTS } from '@veltrane/blocks';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { PRESET_METADATA } from '../config/preset-kinds';
import type { GlobalStylesConfig, SettingsTree, StyleTree } from '../config/types';
import type { BlockSelectorTable, BlockSelectors } from './block-selectors';
import {
	ROOT_BLOCK_SELECTOR,
	ROOT_CSS_PROPERTIES_SELECTOR,
	appendToSelector,
	scopeFeatureSelectors,
	scopeSelector,
	splitSelector,
} from './selectors';

export interface StyleNode extends Omit<BlockSelectors, 'name'> {
	styles: StyleTree;
}

export interface SettingsNode {
	presets: SettingsTree;
	custom?: SettingsTree['custom'];
	selector: string;
}

const STYLE_GROUPS = new Set(
	'border color dimensions spacing typography filter outline shadow background'.split(' '),
);

const copyStyleGroups = (styles: StyleTree = {}): StyleTree =>
	JSON.parse(
		JSON.stringify(
			Object.fromEntries(Object.entries(styles ?? {}).filter(([key]) => STYLE_GROUPS.has(key))),
		),
	);

function elementNodes(owner: StyleTree | undefined, scope: (selector: string) => string) {
	return Object.entries(owner?.elements ?? {}).flatMap(([name, styles]): StyleNode[] =>
		styles && Object.hasOwn(ELEMENTS, name) ? [{ styles, selector: scope(ELEMENTS[name]!) }] : [],
	);
}

/** The blocks that have styles in this tree and selectors in the table. */
const knownBlocks = (owner: StyleTree | undefined, table: BlockSelectorTable) =>
	Object.entries(owner?.blocks ?? {}).flatMap(([name, styles]) => {
		const block = table[name];
		return block?.selector ? [{ block, styles }] : [];
	});

/** The nodes for elements and blocks inside a block that has this style variation. */
function variationNodes(
	variation: StyleTree | undefined,
	scope: string,
	table: BlockSelectorTable,
): StyleNode[] {
	const inner = knownBlocks(variation, table).flatMap(({ block, styles }) => {
		const selector = scopeSelector(scope, block.selector);
		const node: StyleNode = {
			selector,
			styles: copyStyleGroups(styles),
			duotoneSelector: block.duotoneSelector && scopeSelector(scope, block.duotoneSelector),
			featureSelectors: scopeFeatureSelectors(scope, block.featureSelectors),
			fallbackGapValue: block.fallbackGapValue,
			hasLayoutSupport: block.hasLayoutSupport,
		};
		return [node, ...elementNodes(styles, (element) => scopeSelector(selector, element))];
	});
	return [...elementNodes(variation, (element) => scopeSelector(scope, element)), ...inner];
}

function blockNodes(
	{ name: _name, ...block }: BlockSelectors,
	styles: StyleTree | undefined,
	table: BlockSelectorTable,
): StyleNode[] {
	const variations = Object.entries(styles?.variations ?? {});
	const copies = variations.map(([name, variation]) => [name, copyStyleGroups(variation)] as const);
	const inBlock = (element: string) =>
		splitSelector(block.selector)
			.flatMap((outer) => splitSelector(element).map((part) => appendToSelector(outer, ` ${part}`)))
			.join(',');
	return [
		...variations.flatMap(([name, variation]) => {
			// A variation that isn't registered has no selector, and is left out: without a selector, its
			// styles would apply to the whole page.
			const scope = block.styleVariationSelectors?.[name];
			return scope ? variationNodes(variation, scope, table) : [];
		}),
		{
			...block,
			styles: {
				...copyStyleGroups(styles),
				...(styles?.variations && { variations: Object.fromEntries(copies) }),
			},
		},
		...elementNodes(styles, inBlock),
	];
}

/** Returns the styles of the root, the elements and the blocks, in the order that their CSS rules get. */
export function getNodesWithStyles(
	{ styles }: GlobalStylesConfig,
	table: BlockSelectorTable,
): StyleNode[] {
	if (!styles) return [];
	return [
		{ styles: copyStyleGroups(styles), selector: ROOT_BLOCK_SELECTOR },
		...Object.entries(ELEMENTS).flatMap(([name, selector]) => {
			const own = styles.elements?.[name];
			return own ? [{ styles: own, selector }] : [];
		}),
		...knownBlocks(styles, table).flatMap((known) => blockNodes(known.block, known.styles, table)),
	];
}

function settingsNode(settings: SettingsTree, selector: string | undefined): SettingsNode[] {
	let presets: SettingsTree = {};
	for (const { path } of PRESET_METADATA) {
		const lists = getValueFromObjectPath(settings, path);
		if (lists) presets = setImmutably(presets, path, lists);
	}
	const custom = settings?.custom;
	const isUsed = Object.keys(presets).length > 0 || custom;
	return selector && isUsed ? [{ presets, custom, selector }] : [];
}

/** Returns the presets and custom values of the root, and of each block type that has its own. */
export function getNodesWithSettings(
	{ settings }: GlobalStylesConfig,
	table: BlockSelectorTable,
): SettingsNode[] {
	if (!settings) return [];
	return [
		...settingsNode(settings, ROOT_CSS_PROPERTIES_SELECTOR),
		...Object.entries(settings.blocks ?? {}).flatMap(([name, own]) =>
			settingsNode(own, table[name]?.selector),
		),
	];
}

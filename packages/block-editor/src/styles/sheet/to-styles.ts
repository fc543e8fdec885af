/*
 * Assembles the style sheet text from a configuration and a table of block selectors. toStyles
 * splits the configuration into style nodes and settings nodes, writes the rules of each style
 * node, and joins them with fixed rules for the page and, last, the preset classes. A node's main
 * rules go through levelled, so their order in the text decides which one wins. The closures
 * declare and getLayout carry the configuration and its flags down to the helpers.
 */
import type { GlobalStylesConfig, SettingsTree, StyleTree } from '../config/types';
import { DEFAULT_GAP, getGapCSSValue } from '../layout/gap';
import type { BlockSelectorTable } from './block-selectors';
import { getStylesDeclarations, splitFeatureDeclarations, toRule } from './declarations';
import { getLayoutStyles } from './layout-rules';
import { type StyleNode, getNodesWithSettings, getNodesWithStyles } from './nodes';
import { buildPresetClassRules } from './presets';
import {
	ROOT_BLOCK_SELECTOR,
	ROOT_CSS_PROPERTIES_SELECTOR,
	appendToSelector,
	splitSelector,
} from './selectors';

/** The parts of the style sheet. Each part is written unless its option is false. */
type StyleOptions = Partial<
	Record<
		'blockGap' | 'blockStyles' | 'layoutStyles' | 'marginReset' | 'presets' | 'rootPadding',
		boolean
	>
>;

/**
 * A padded container inside another one loses its padding, so that it isn't applied twice. As
 * :where() adds no specificity, these rules only tie with the general .has-global-padding rules
 * and must stay after them in ROOT_PADDING to win.
 */
const NESTED_PADDING =
	'.has-global-padding :where(.has-global-padding:not(.vt-block-block, .alignfull, .alignwide))';

/** Moves the side padding of the page into its containers, so that blocks of full width can reach the edges. */
const ROOT_PADDING = [
	'padding-right: 0; padding-left: 0; padding-top: var(--vt--style--root--padding-top); padding-bottom: var(--vt--style--root--padding-bottom) }',
	'.has-global-padding { padding-right: var(--vt--style--root--padding-right); padding-left: var(--vt--style--root--padding-left); }',
	'.has-global-padding > .alignfull { margin-right: calc(var(--vt--style--root--padding-right) * -1); margin-left: calc(var(--vt--style--root--padding-left) * -1); }',
	`${NESTED_PADDING} { padding-right: 0; padding-left: 0; }`,
	`${NESTED_PADDING} > .alignfull { margin-left: 0; margin-right: 0;`,
	'',
].join('\n\t\t\t\t');

const SITE_ALIGNMENTS = [
	'.vt-site-blocks > .alignleft { float: left; margin-right: 2em; }',
	'.vt-site-blocks > .alignright { float: right; margin-left: 2em; }',
	'.vt-site-blocks > .aligncenter { justify-content: center; margin-left: auto; margin-right: auto; }',
].join('');

/**
 * Each child gets the gap above it and nothing below; the first child's is then removed, so gaps
 * appear only between children.
 */
const getSiteGapRules = (styles: StyleTree | undefined): string =>
	[
		`* { margin-block-start: ${getGapCSSValue(styles?.spacing?.blockGap) || DEFAULT_GAP}; margin-block-end: 0; }`,
		':first-child { margin-block-start: 0; }',
		':last-child { margin-block-end: 0; }',
	]
		.map((rule) => `:root :where(.vt-site-blocks) > ${rule}`)
		.join('');

function getWidthRule(settings: SettingsTree | undefined): string {
	const { contentSize, wideSize } = settings?.layout ?? {};
	const content = contentSize ? ` --vt--style--global--content-size: ${contentSize};` : '';
	const wide = wideSize ? ` --vt--style--global--wide-size: ${wideSize};` : '';
	return content || wide ? `${ROOT_CSS_PROPERTIES_SELECTOR} {${content}${wide}}` : '';
}

/** Gives all selectors the same specificity, so that the later of two rules wins. */
export const levelled = (selector: string): string => `:root :where(${selector})`;

const joinVariationFeatureSelector = (feature: string, variation: string): string =>
	splitSelector(feature)
		.map((part) => variation.trim() + part.trim())
		.join(', ');

/**
 * Writes only the variation's own style groups, since its elements and inner blocks already have
 * nodes of their own. Nodes without variation selectors, such as elements, give no rules here.
 */
function getVariationRules(node: StyleNode, declare: Declare): string[] {
	return Object.entries(node.styleVariationSelectors ?? {}).flatMap(([name, selector]) => {
		const styles = node.styles.variations?.[name];
		if (!styles) return [];
		const { features, rest } = splitFeatureDeclarations(node.featureSelectors, styles);
		return [
			...features.map(([feature, declarations]) =>
				toRule(levelled(joinVariationFeatureSelector(feature, selector)), declarations),
			),
			toRule(levelled(selector), declare(rest, selector)),
		];
	});
}

type Declare = (styles: StyleTree, selector: string) => string[];

function getNodeRules(
	node: StyleNode,
	declare: Declare,
	getLayout: (node: StyleNode) => string,
): string[] {
	const { selector, duotoneSelector } = node;
	const { features, rest } = splitFeatureDeclarations(node.featureSelectors, node.styles);
	// With a duotone selector, the filter is written there and must leave the other styles, or the
	// block's own selector would get it as well.
	const { filter, ...unfiltered } = rest;
	const styles = duotoneSelector ? unfiltered : rest;
	// Only element nodes can hold keys such as ":hover", as the styles of the root and of blocks
	// are reduced to known groups. Their rules skip levelled, so a:hover outranks the levelled
	// rule for a.
	const states = Object.entries(styles).filter(([key]) => key.startsWith(':'));
	return [
		...features.map(([feature, declarations]) => toRule(levelled(feature), declarations)),
		duotoneSelector ? toRule(duotoneSelector, getStylesDeclarations({ filter })) : '',
		getLayout({ ...node, styles }),
		toRule(levelled(selector), declare(styles, selector)),
		...getVariationRules(node, declare),
		...states.map(([state, own]) =>
			toRule(appendToSelector(selector, state), getStylesDeclarations(own as StyleTree)),
		),
	];
}

/**
 * Writes a configuration's style sheet: the root, the elements, the blocks with their variations, the layouts
 * and the preset classes.
 */
export function toStyles(
	config: GlobalStylesConfig,
	table: BlockSelectorTable,
	hasBlockGapSupport?: boolean,
	hasFallbackGapSupport?: boolean,
	disableLayoutStyles = false,
	disableRootPadding = false,
	options: StyleOptions = {},
): string {
	// A part that isn't mentioned counts as on, so empty options write everything.
	const has = (part: keyof StyleOptions) => options[part] !== false;
	const isPaddingAware = Boolean(config.settings?.useRootPaddingAwareAlignments);
	const declare: Declare = (styles, selector) =>
		getStylesDeclarations(styles, selector, isPaddingAware, config, disableRootPadding);
	// The flag disableLayoutStyles stops these rules for each node, whereas the layoutStyles
	// option governs only the site alignments and, with others, the body's margin rule. Elements
	// have no layout support, so they get none.
	const getLayout = ({ styles: style, selector, hasLayoutSupport, fallbackGapValue }: StyleNode) =>
		!disableLayoutStyles && (selector === ROOT_BLOCK_SELECTOR || hasLayoutSupport)
			? getLayoutStyles({
					style,
					selector,
					hasBlockGapSupport,
					hasFallbackGapSupport,
					fallbackGapValue,
				})
			: '';
	const styleNodes = has('blockStyles') ? getNodesWithStyles(config, table) : [];
	const settingsNodes = has('presets') ? getNodesWithSettings(config, table) : [];
	// ROOT_PADDING begins inside the body rule, closes it, and leaves its own last rule open, so
	// the bracket at the end of the template closes whichever rule is open. Parts that are off
	// give false or an empty text, which the filter drops before joining.
	return [
		has('presets') && getWidthRule(config.settings),
		(has('marginReset') || has('rootPadding') || has('layoutStyles')) &&
			`:where(body) {margin: 0;${has('rootPadding') && isPaddingAware ? ROOT_PADDING : ''}}`,
		...styleNodes.flatMap((node) => getNodeRules(node, declare, getLayout)),
		has('layoutStyles') && SITE_ALIGNMENTS,
		has('blockGap') && hasBlockGapSupport && getSiteGapRules(config.styles),
		...settingsNodes.map(({ selector, presets }) => {
			// An empty selector gives .has-red-color, which works on elements throughout the page;
			// with :root in front, the class would match only on the root element itself.
			const isRoot = [ROOT_BLOCK_SELECTOR, ROOT_CSS_PROPERTIES_SELECTOR].includes(selector);
			return buildPresetClassRules(isRoot ? '' : selector, presets);
		}),
	]
		.filter(Boolean)
		.join('');
}

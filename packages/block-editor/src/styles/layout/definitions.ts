import { toDeclarations } from '@veltrane/style-rules';

/** CSS properties with their values. The value null stands for the gap between blocks. */
type Rules = Readonly<Record<string, string | null>>;

interface LayoutStyle {
	/** A selector that is appended to the container's. */
	selector?: string;
	rules: Rules;
}

interface LayoutDefinition {
	name: string;
	slug?: string;
	className: string;
	displayMode?: string;
	baseStyles?: readonly LayoutStyle[];
	/** Styles that are written only if the container has a gap. */
	spacingStyles?: readonly LayoutStyle[];
}

export type LayoutDefinitions = Readonly<Record<string, LayoutDefinition>>;

/** Matches the inner blocks that are as wide as the content, that is, neither floated nor of full width. */
export const ORDINARY_CHILDREN = '> :where(:not(.alignleft):not(.alignright):not(.alignfull))';

const CENTERED = { 'margin-left': 'auto !important', 'margin-right': 'auto !important' };

const ALIGNED: readonly LayoutStyle[] = [
	{
		selector: ' > .alignleft',
		rules: { float: 'left', 'margin-inline-start': '0', 'margin-inline-end': '2em' },
	},
	{
		selector: ' > .alignright',
		rules: { float: 'right', 'margin-inline-start': '2em', 'margin-inline-end': '0' },
	},
	{ selector: ' > .aligncenter', rules: CENTERED },
];

const STACKED: readonly LayoutStyle[] = [
	{ selector: ' > :first-child', rules: { 'margin-block-start': '0' } },
	{ selector: ' > :last-child', rules: { 'margin-block-end': '0' } },
	{ selector: ' > *', rules: { 'margin-block-start': null, 'margin-block-end': '0' } },
];

const NO_MARGINS: LayoutStyle = { selector: ' > :is(*, div)', rules: { margin: '0' } };
const GAP: LayoutStyle = { selector: '', rules: { gap: null } };

/** The CSS of each layout type. */
export const LAYOUT_DEFINITIONS: LayoutDefinitions = {
	default: {
		name: 'default',
		slug: 'flow',
		className: 'is-layout-flow',
		baseStyles: ALIGNED,
		spacingStyles: STACKED,
	},
	constrained: {
		name: 'constrained',
		slug: 'constrained',
		className: 'is-layout-constrained',
		baseStyles: [
			...ALIGNED,
			{
				selector: ` ${ORDINARY_CHILDREN}`,
				rules: { 'max-width': 'var(--vt--style--global--content-size)', ...CENTERED },
			},
			{ selector: ' > .alignwide', rules: { 'max-width': 'var(--vt--style--global--wide-size)' } },
		],
		spacingStyles: STACKED,
	},
	flex: {
		name: 'flex',
		slug: 'flex',
		className: 'is-layout-flex',
		displayMode: 'flex',
		baseStyles: [
			{ selector: '', rules: { 'flex-wrap': 'wrap', 'align-items': 'center' } },
			NO_MARGINS,
		],
		spacingStyles: [GAP],
	},
	grid: {
		name: 'grid',
		slug: 'grid',
		className: 'is-layout-grid',
		displayMode: 'grid',
		baseStyles: [NO_MARGINS],
		spacingStyles: [GAP],
	},
};

/** Writes the rules as CSS; an empty text when there are none. */
export function toLayoutRule(selector: string, rules: Rules, gap = ''): string {
	const declarations = toDeclarations(
		Object.entries(rules).map(([name, value]) => [name, value || gap]),
	);
	return declarations.length > 0 ? `${selector} { ${declarations.join('; ')}; }` : '';
}

/** Limits each of the selectors to the canvas, and appends the suffix to each. */
export const appendSelectors = (selectors: string, suffix = ''): string =>
	selectors
		.split(',')
		.map((selector) => `.editor-styles-wrapper ${selector}${suffix && ` ${suffix}`}`)
		.join(',');

/*
 * Works out which CSS selectors the styles of a block type apply to. `getBlockCSSSelector` answers
 * for a single block, feature or part, and `getBlockSelectors` builds a table for many types from
 * the same rules. A type either lists its selectors in `selectors` or spreads them over
 * `supports`; a filled `selectors` object decides which of the two is read for the features.
 * `rootOf` gives the block's own selector, on which the others build or fall back.
 */
import { type BlockType, getBlockDefaultClassName } from '@veltrane/blocks';
import { getValueFromObjectPath } from '../../store/object-path';
import { type FeatureSelectors, getBlockStyleVariationSelector, scopeSelector } from './selectors';

type StyledType = Pick<BlockType, 'name'> & { selectors?: object; supports?: object };
type Selector = NonNullable<FeatureSelectors[string]>;

/** The CSS selectors for the styles of a block type. */
export interface BlockSelectors {
	name?: string;
	selector: string;
	/**
	 * False if the type names no selector for duotone.
	 */
	duotoneSelector?: string | false;
	fallbackGapValue?: string;
	featureSelectors?: FeatureSelectors;
	hasLayoutSupport?: boolean;
	styleVariationSelectors?: Readonly<Record<string, string>>;
}

export type BlockSelectorTable = Readonly<Record<string, BlockSelectors | undefined>>;

/**
 * The cast checks nothing: `hasLayoutSupport` uses this for values that need not be text, and only
 * asks whether they are truthy.
 */
const textAt = (tree: unknown, path: string) =>
	getValueFromObjectPath(tree, path) as string | undefined;

/**
 * An empty `selectors` object counts as none, so `supports` is read instead.
 */
const hasSelectors = ({ selectors }: StyledType) => Object.keys(selectors ?? {}).length > 0;

/**
 * The first one that isn't empty wins; the class made from the block's name is the last resort, so
 * there is a root for any type.
 */
const rootOf = ({ name, selectors, supports }: StyledType): string =>
	textAt(selectors, 'root') ||
	textAt(supports, '__experimentalSelector') ||
	`.${getBlockDefaultClassName(name)}`;

/**
 * Returns the CSS selector of a block type, of one of its features, or of a part of a feature. With
 * `fallback`, a missing selector is replaced by that of the feature or the block.
 */
export function getBlockCSSSelector(
	type: StyledType,
	target: string | readonly string[] | null = 'root',
	{ fallback = false } = {},
): Selector | null {
	// A list such as `['typography', 'lineHeight']` becomes `typography.lineHeight`. Null and an
	// empty list end in a null result.
	const path = typeof target === 'string' ? target : target?.join('.');
	if (!path) return null;
	if (path === 'root') return rootOf(type);
	const [feature = '', part] = path.split('.');
	const own = getValueFromObjectPath(type.selectors, path) as Selector | undefined;
	// A part without a selector takes that of its feature, and the recursive call falls back to
	// the block's root if the feature has none either.
	if (part) return own || (fallback ? getBlockCSSSelector(type, feature, { fallback }) : null);
	// An entry in `selectors` can be a text or an object with the text in `root`. A selector from
	// `supports` is relative to the block, so it is scoped to the root.
	const selector = hasSelectors(type)
		? textAt(own, 'root') || own
		: scopeSelector(rootOf(type), textAt(type.supports, `${feature}.__experimentalSelector`) ?? '');
	return selector || (fallback ? rootOf(type) : null);
}

/**
 * Maps the keys in `supports` to the feature names in the table. The lookup needs the key, so the
 * border is read from `__experimentalBorder` but stored as `border`.
 */
const FEATURES = {
	__experimentalBorder: 'border',
	color: 'color',
	spacing: 'spacing',
	typography: 'typography',
};

function getFeatureSelectorTable(type: StyledType): FeatureSelectors {
	if (hasSelectors(type)) return type.selectors as FeatureSelectors;
	const features = Object.entries(FEATURES).flatMap(([support, feature]) => {
		// Called without `fallback`, so a feature without a selector of its own is left out of the
		// table.
		const selector = getBlockCSSSelector(type, support);
		return selector ? [[feature, selector] as const] : [];
	});
	return { root: rootOf(type), ...Object.fromEntries(features) };
}

/** Returns the CSS selectors of each block type, by the type's name. */
export function getBlockSelectors(
	types: readonly StyledType[],
	getBlockStyles: (name: string) => readonly { name: string }[] | undefined,
	variationInstanceId?: string | number,
): BlockSelectorTable {
	const entries = types.map((type): [string, BlockSelectors] => {
		const { name, supports } = type;
		const selector = rootOf(type);
		// The support can also be a plain flag; only a text is used as a selector.
		const duotone = getValueFromObjectPath(supports, 'color.__experimentalDuotone');
		const variations = (getBlockStyles(name) ?? []).map((style) => {
			// With the instance id 3, a style called `outline` gets the key `outline-3`, which
			// keeps the selectors of several instances apart.
			const key = variationInstanceId ? `${style.name}-${variationInstanceId}` : style.name;
			return [key, getBlockStyleVariationSelector(key, selector)] as const;
		});
		return [
			name,
			{
				name,
				selector,
				duotoneSelector:
					textAt(type.selectors, 'filter.duotone') ||
					(typeof duotone === 'string' && scopeSelector(selector, duotone)),
				fallbackGapValue: textAt(supports, 'spacing.blockGap.__experimentalDefault'),
				featureSelectors: getFeatureSelectorTable(type),
				hasLayoutSupport: ['layout', '__experimentalLayout'].some((key) => textAt(supports, key)),
				styleVariationSelectors: variations.length ? Object.fromEntries(variations) : undefined,
			},
		];
	});
	// If two types share a name, the later one replaces the earlier.
	return Object.fromEntries(entries);
}

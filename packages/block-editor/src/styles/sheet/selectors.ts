export const ROOT_BLOCK_SELECTOR = 'body';
export const ROOT_CSS_PROPERTIES_SELECTOR = ':root';

/**
 * The CSS selectors of what can be styled in a block type, such as its colours or its border. Each such
 * feature has one selector, or one for each of its parts.
 */
export type FeatureSelectors = Readonly<
	Record<string, string | Readonly<Record<string, string | undefined>> | undefined>
>;

/**
 * Splits a list of selectors at its commas, but not at commas in brackets as in `:is(a, b)`. White space is
 * kept.
 */
export function splitSelector(selector: string): string[] {
	const parts = [''];
	let depth = 0;
	for (const character of selector) {
		if (character === '(' || character === '[') depth++;
		if (character === ')' || character === ']') depth--;
		if (character === ',' && depth === 0) parts.push('');
		else parts[parts.length - 1] += character;
	}
	return parts;
}

/** Limits a selector to elements inside the scope. Without a scope, the selector is returned unchanged. */
export function scopeSelector(scope: string | undefined, selector: string): string {
	if (!scope || !selector) return selector;
	return splitSelector(scope)
		.flatMap((outer) => splitSelector(selector).map((inner) => `${outer.trim()} ${inner.trim()}`))
		.join(', ');
}

/** Limits each selector of a block type's features to elements inside the scope. */
export function scopeFeatureSelectors(
	scope: string | undefined,
	selectors: FeatureSelectors | undefined,
): FeatureSelectors | undefined {
	if (!scope || !selectors) return undefined;
	return Object.fromEntries(
		Object.entries(selectors).map(([feature, selector]) => [
			feature,
			typeof selector === 'string'
				? scopeSelector(scope, selector)
				: scopeFeatureSelectors(scope, selector),
		]),
	) as FeatureSelectors;
}

/** Appends the text to each selector of a list. */
export const appendToSelector = (selector: string, text: string): string =>
	splitSelector(selector)
		.map((part) => part + text)
		.join(',');

/**
 * Returns the selector for blocks that have a style variation, whose class is on the block's outermost
 * element.
 */
export function getBlockStyleVariationSelector(variation: string, blockSelector?: string): string {
	const variationClass = `.is-style-${variation}`;
	if (!blockSelector) return variationClass;
	return splitSelector(blockSelector)
		.map((part) => part.replace(/(?::\([^)]+\))?\s*[^\s:]+/, (first) => first + variationClass))
		.join(',');
}

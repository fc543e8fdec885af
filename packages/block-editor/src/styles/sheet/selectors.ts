export const ROOT_BLOCK_SELECTOR = 'body';
export const ROOT_CSS_PROPERTIES_SELECTOR = ':root';

/** Where the features of a block are styled: each on one element, or its parts on several. */
export type FeatureSelectors = Readonly<
	Record<string, string | Readonly<Record<string, string | undefined>> | undefined>
>;

/** The parts of a list of selectors, blanks and all. Commas in brackets, as in `:is(a, b)`, part nothing. */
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

/** The selector for what lies inside the scope; without a scope, itself. */
export function scopeSelector(scope: string | undefined, selector: string): string {
	if (!scope || !selector) return selector;
	return splitSelector(scope)
		.flatMap((outer) => splitSelector(selector).map((inner) => `${outer.trim()} ${inner.trim()}`))
		.join(', ');
}

/** The same for each selector of a block's features. */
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

/** The selector with the text right after each of its parts. */
export const appendToSelector = (selector: string, text: string): string =>
	splitSelector(selector)
		.map((part) => part + text)
		.join(',');

/** The selector for blocks that have one of their type's styles: its class is on their outermost element. */
export function getBlockStyleVariationSelector(variation: string, blockSelector?: string): string {
	const variationClass = `.is-style-${variation}`;
	if (!blockSelector) return variationClass;
	return splitSelector(blockSelector)
		.map((part) => part.replace(/(?::\([^)]+\))?\s*[^\s:]+/, (first) => first + variationClass))
		.join(',');
}

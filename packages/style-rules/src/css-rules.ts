import { type StyleDefinition, styleDefinitions } from './definitions';

/** The look of a block, of an element or of the whole post, as nested data. */
export type StyleObject = Readonly<Record<string, unknown>>;

/** One declaration of CSS. */
export interface CSSRule {
	selector: string | undefined;
	/** The CSS property, in camel case. */
	key: string;
	value: unknown;
}

export interface RuleOptions {
	/** What the rules are for. */
	selector?: string;
}

/** The CSS rules that a style object stands for, always in the same order. What it doesn't know it ignores. */
export function getCSSRules(
	style: StyleObject | undefined,
	{ selector }: RuleOptions = {},
): CSSRule[] {
	const rules: CSSRule[] = [];
	for (const definition of styleDefinitions) {
		const stored = getStyleValueByPath(style, definition.path);
		if (!stored) continue;
		for (const [key, value] of getDeclarations(stored, definition)) {
			if (value) rules.push({ selector, key, value });
		}
	}
	return rules;
}

function getStyleValueByPath(style: StyleObject | undefined, path: readonly string[]): unknown {
	let value: unknown = style;
	for (const key of path) value = (value as StyleObject | null | undefined)?.[key];
	return value;
}

function getDeclarations(
	stored: unknown,
	{ key, sides, convert }: StyleDefinition,
): (readonly [key: string, value: unknown])[] {
	if (!sides) return [[key, convert(stored)]];
	// Saved posts hold references for all sides at once unconverted.
	if (typeof stored === 'string') return [[key, stored]];
	return Object.entries(sides).map(([side, sideKey]) => [
		sideKey,
		convert((stored as StyleObject)[side]),
	]);
}

import { styleDefinitions } from './definitions';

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
	const add = (key: string, value: unknown) => {
		if (value) rules.push({ selector, key, value });
	};
	for (const { group, definitions } of styleDefinitions) {
		const values = style?.[group];
		if (!values) continue;
		for (const { path, key, sides, convert } of definitions) {
			const stored = getStyleValueByPath(values, path);
			if (!stored) continue;
			if (!sides) add(key, convert(stored));
			// Saved posts hold references for all sides at once unconverted.
			else if (typeof stored === 'string') add(key, stored);
			else for (const side in sides) add(sides[side]!, convert((stored as StyleObject)[side]));
		}
	}
	return rules;
}

function getStyleValueByPath(values: unknown, path: readonly string[]): unknown {
	let value = values;
	for (const key of path) value = (value as StyleObject | null | undefined)?.[key];
	return value;
}

import { styleDefinitions } from './definitions';

/** The styles of a block, of an element or of the whole post, as nested data. */
export type StyleObject = Readonly<Record<string, unknown>>;

/** One CSS declaration. */
export interface CSSRule {
	selector: string | undefined;
	/** The CSS property, in camel case. */
	key: string;
	value: unknown;
}

export interface RuleOptions {
	/** The selector of all rules. */
	selector?: string;
}

/** Returns the CSS rules for a style object, always in the same order. Unknown styles are ignored. */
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
			// A string stands for all sides at once. Saved posts contain it unconverted, even if it refers to
			// a variable.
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

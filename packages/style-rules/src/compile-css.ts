import { getCSSRules, type RuleOptions, type StyleObject } from './css-rules';
import { toDeclarations } from './declarations';
import { kebabCase } from './kebab-case';

/** The style object as CSS text: a rule for the selector, or bare declarations without one. */
export function compileCSS(style: StyleObject | undefined, options: RuleOptions = {}): string {
	const values = getCSSRules(style, options).map(
		({ key, value }) => [kebabCase(key), value] as const,
	);
	const declarations = toDeclarations(values)
		.map((text) => `${text};`)
		.join(' ');
	return options.selector && declarations
		? `${options.selector} { ${declarations} }`
		: declarations;
}

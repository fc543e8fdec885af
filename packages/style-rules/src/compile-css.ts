import { getCSSRules, type RuleOptions, type StyleObject } from './css-rules';
import { kebabCase } from './kebab-case';

/** The style object as CSS text: a rule for the selector, or bare declarations without one. */
export function compileCSS(style: StyleObject | undefined, options: RuleOptions = {}): string {
	const declarations = getCSSRules(style, options)
		.map(({ key, value }) => `${kebabCase(key)}: ${String(value)};`)
		.join(' ');
	return options.selector && declarations
		? `${options.selector} { ${declarations} }`
		: declarations;
}

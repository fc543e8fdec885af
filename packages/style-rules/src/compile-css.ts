import { getCSSRules, type RuleOptions, type StyleObject } from './css-rules';
import { toDeclarations } from './declarations';
import { kebabCase } from './kebab-case';

/** Returns a style object as CSS text: as a rule if there is a selector, otherwise only the declarations. */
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

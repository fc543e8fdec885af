import { kebabCase } from './kebab-case';

const VARIABLE_REFERENCE_PREFIX = 'var:';
const VARIABLE_PATH_SEPARATOR_TOKEN_ATTRIBUTE = '|';
const VARIABLE_PATH_SEPARATOR_TOKEN_STYLE = '--';

/**
 * Returns the CSS variable for a reference such as "var:preset|color|black". Any other value is returned
 * unchanged.
 */
export function getCSSVarFromStyleValue(value: unknown): unknown {
	if (typeof value !== 'string' || !value.startsWith(VARIABLE_REFERENCE_PREFIX)) return value;
	const name = value
		.slice(VARIABLE_REFERENCE_PREFIX.length)
		.split(VARIABLE_PATH_SEPARATOR_TOKEN_ATTRIBUTE)
		.map(kebabCase)
		.join(VARIABLE_PATH_SEPARATOR_TOKEN_STYLE);
	return `var(--vt--${name})`;
}

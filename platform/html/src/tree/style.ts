/** The declarations by the name of their property in camel case. Custom properties keep their name. */
export type InlineStyle = Readonly<Record<string, string | undefined>>;

const LINES = /\b(?:none|underline|overline|line-through)\b/gi;

/** Reads the text of a `style` attribute. A later declaration overrides an earlier one. */
export function readStyle(text: string): InlineStyle {
	const style: Record<string, string> = {};
	for (const declaration of splitDeclarations(text)) {
		const colon = declaration.indexOf(':');
		const name = declaration.slice(0, colon).trim();
		const value = declaration
			.slice(colon + 1)
			.replace(/!\s*important\s*$/i, '')
			.trim();
		if (colon < 0 || !name || !value) continue;
		const key = name.startsWith('--') ? name : camelCase(name);
		style[key] = value;
		if (key === 'textDecoration') {
			style.textDecorationLine = value.match(LINES)?.join(' ').toLowerCase() ?? 'none';
		}
	}
	return style;
}

/** Splits the text at semicolons, but not at those within quotes and brackets: addresses may contain them. */
export function splitDeclarations(text: string): string[] {
	if (!/["'(\\]/.test(text)) return text.split(';');
	const declarations: string[] = [];
	let start = 0;
	let quote = '';
	let depth = 0;
	for (let at = 0; at < text.length; at++) {
		const char = text[at]!;
		if (char === '\\') at++;
		else if (quote) quote = char === quote ? '' : quote;
		else if (char === '"' || char === "'") quote = char;
		else if (char === '(') depth++;
		else if (char === ')') depth = Math.max(0, depth - 1);
		else if (char === ';' && !depth) {
			declarations.push(text.slice(start, at));
			start = at + 1;
		}
	}
	declarations.push(text.slice(start));
	return declarations;
}

const camelCase = (name: string) =>
	name
		.toLowerCase()
		.replace(/^-ms-/, 'ms-')
		.replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase());

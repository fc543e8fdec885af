/** The element of each line of a text of several lines. */
export function getMultilineTag(multiline: boolean | string | undefined): 'p' | 'li' | undefined {
	if (multiline === true) return 'p';
	return multiline === 'p' || multiline === 'li' ? multiline : undefined;
}

/** The HTML inside each line; an empty text has one empty line. */
export const splitLines = (html: string, tag: string): string[] =>
	`</${tag}>${html || `<${tag}></${tag}>`}<${tag}>`.split(`</${tag}><${tag}>`).slice(1, -1);

export const joinLines = (lines: readonly string[], tag: string): string =>
	`<${tag}>${lines.join(`</${tag}><${tag}>`)}</${tag}>`;

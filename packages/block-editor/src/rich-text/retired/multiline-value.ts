/** Returns the tag of the element that contains each line of a text with the prop `multiline`. */
export function getMultilineTag(multiline: boolean | string | undefined): 'p' | 'li' | undefined {
	if (multiline === true) return 'p';
	return multiline === 'p' || multiline === 'li' ? multiline : undefined;
}

/** Returns the HTML inside the element of each line. An empty text has one empty line. */
export const splitLines = (html: string, tag: string): string[] =>
	`</${tag}>${html || `<${tag}></${tag}>`}<${tag}>`.split(`</${tag}><${tag}>`).slice(1, -1);

export const joinLines = (lines: readonly string[], tag: string): string =>
	`<${tag}>${lines.join(`</${tag}><${tag}>`)}</${tag}>`;

/** What a shortcode says: `[name key="value" other]content[/name]`. */
export interface Shortcode {
	attrs: { named: Record<string, string>; numeric: string[] };
	/** Absent without a closing tag. */
	content?: string;
}

export interface ShortcodeMatch {
	index: number;
	/** The whole text of the shortcode. */
	content: string;
	shortcode: Shortcode;
}

const ATTRIBUTE = /([\w-]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s'"]+))|"([^"]*)"|'([^']*)'|(\S+)/g;

function readAttributes(text: string): Shortcode['attrs'] {
	const attrs: Shortcode['attrs'] = { named: {}, numeric: [] };
	// Editors put blanks of their own between the attributes.
	for (const match of text.replace(/[\u00a0\u200b]/g, ' ').matchAll(ATTRIBUTE)) {
		const [, name, ...values] = match;
		const value = values.find((candidate) => candidate !== undefined) ?? '';
		if (name === undefined) {
			attrs.numeric.push(value);
		} else {
			attrs.named[name.toLowerCase()] = value;
		}
	}
	return attrs;
}

/** The next shortcode of that name; one in double brackets is only written about. */
export function findShortcode(name: string, text: string, from = 0): ShortcodeMatch | undefined {
	const opener = `[${name}`;
	let index = text.indexOf(opener, from);
	while (index !== -1) {
		const afterName = index + opener.length;
		const end = /^[\w-]/.test(text.slice(afterName, afterName + 1))
			? -1
			: text.indexOf(']', afterName);
		const isEscaped = text[index - 1] === '[' && text[end + 1] === ']';
		if (end !== -1 && !isEscaped) {
			const isClosed = text[end - 1] === '/';
			const closer = `[/${name}]`;
			const contentEnd = isClosed ? -1 : text.indexOf(closer, end);
			const attributes = text.slice(afterName, isClosed ? end - 1 : end);
			return {
				index,
				content: text.slice(index, contentEnd === -1 ? end + 1 : contentEnd + closer.length),
				shortcode: {
					attrs: readAttributes(attributes),
					...(contentEnd !== -1 && { content: text.slice(end + 1, contentEnd) }),
				},
			};
		}
		index = text.indexOf(opener, afterName);
	}
	return undefined;
}

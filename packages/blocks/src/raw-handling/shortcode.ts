/** The content of a shortcode: `[name key="value" other]content[/name]`. */
export interface Shortcode {
	attrs: { named: Record<string, string>; numeric: string[] };
	/** Undefined if the shortcode has no closing tag. */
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
	// Text editors may put non-breaking and zero-width spaces between the attributes.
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

/**
 * Returns a cached `indexOf`. It searches for a sign again only after the last position was passed, as many
 * shortcodes may lead to the same sign.
 */
function createSearch(text: string): (sign: string, from: number) => number {
	const found = new Map<string, number>();
	return (sign, from) => {
		let at = found.get(sign);
		if (at === undefined || (at !== -1 && at < from))
			found.set(sign, (at = text.indexOf(sign, from)));
		return at;
	};
}

/** The position of a shortcode in a text. `read` parses the shortcode. */
export interface ShortcodePlace {
	name: string;
	start: number;
	end: number;
	holdsMarkup: boolean;
	read: () => ShortcodeMatch;
}

/**
 * Returns the shortcodes with these names, also those inside others. Double brackets mark a shortcode that
 * the text only writes about, so it is left out.
 */
export function findShortcodes(names: ReadonlySet<string>, text: string): ShortcodePlace[] {
	const places: ShortcodePlace[] = [];
	const search = createSearch(text);
	const opener = /\[([\w-]+)/y;
	for (let start = text.indexOf('['); start !== -1; start = text.indexOf('[', start + 1)) {
		opener.lastIndex = start;
		const name = opener.exec(text)?.[1];
		const bracket = name && names.has(name) ? search(']', start) : -1;
		if (bracket !== -1 && !(text[start - 1] === '[' && text[bracket + 1] === ']')) {
			places.push(toPlace(name!, start, bracket));
		}
	}
	return places;

	function toPlace(name: string, start: number, bracket: number): ShortcodePlace {
		const isClosed = text[bracket - 1] === '/';
		const closer = `[/${name}]`;
		const contentEnd = isClosed ? -1 : search(closer, bracket);
		const end = contentEnd === -1 ? bracket + 1 : contentEnd + closer.length;
		const markup = search('<', bracket);
		const read = () => ({
			index: start,
			content: text.slice(start, end),
			shortcode: {
				attrs: readAttributes(
					text.slice(start + 1 + name.length, isClosed ? bracket - 1 : bracket),
				),
				...(contentEnd !== -1 && { content: text.slice(bracket + 1, contentEnd) }),
			},
		});
		return { name, start, end, holdsMarkup: markup !== -1 && markup < contentEnd, read };
	}
}

export interface HtmlAttribute {
	readonly name: string;
	readonly value: string;
}

/** Where a reader stands in a text. */
export interface Cursor {
	/** Behind the tag that was read last; -1 when the text ends inside it. */
	at: number;
	/** Whether that tag ends with a slash. */
	selfClosing: boolean;
}

/** Above this many attributes a set finds repeated ones. */
const MANY = 32;

/** Whether the character separates a tag's parts; none of the control characters means more. */
export const isBlank = (char: string | undefined) => char !== undefined && char <= ' ';

/**
 * Reads the attributes from `at`, behind a tag's name, and moves the cursor behind the tag.
 * Of attributes with the same name the first one counts.
 */
export function readAttributes(
	html: string,
	at: number,
	cursor: Cursor,
	decode: (value: string) => string,
	keepCase: boolean,
): HtmlAttribute[] {
	const attributes: HtmlAttribute[] = [];
	const { length } = html;
	let names: Set<string> | undefined;
	cursor.selfClosing = false;
	cursor.at = -1;

	while (at < length) {
		let char = html[at];
		if (char === '>') {
			cursor.at = at + 1;
			return attributes;
		}
		if (isBlank(char)) {
			at++;
			continue;
		}
		if (char === '/') {
			at++;
			cursor.selfClosing = html[at] === '>';
			continue;
		}

		// One comparison for all blanks, and no calls: this loop sees most of a tag's characters.
		const nameStart = at++;
		while ((char = html[at]) && char > ' ' && char !== '=' && char !== '>' && char !== '/') at++;
		let name = html.slice(nameStart, at);
		if (!keepCase) name = name.toLowerCase();

		// The equals sign may stand behind blanks.
		let equals = at;
		while (isBlank(html[equals])) equals++;
		let value = '';
		if (html[equals] === '=') {
			at = equals + 1;
			while (isBlank(html[at])) at++;
			const quote = html[at];
			if (quote === '"' || quote === "'") {
				const end = html.indexOf(quote, at + 1);
				if (end < 0) return attributes;
				value = html.slice(at + 1, end);
				at = end + 1;
			} else {
				const start = at;
				while ((char = html[at]) && char > ' ' && char !== '>') at++;
				value = html.slice(start, at);
			}
			if (value) value = decode(value);
		}

		if (attributes.length === MANY) names = new Set(attributes.map((other) => other.name));
		if (names ? names.has(name) : isTaken(attributes, name)) continue;
		names?.add(name);
		attributes.push({ name, value });
	}
	return attributes;
}

function isTaken(attributes: readonly HtmlAttribute[], name: string): boolean {
	for (let index = 0; index < attributes.length; index++) {
		if (attributes[index]!.name === name) return true;
	}
	return false;
}

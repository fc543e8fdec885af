import { isBlank, isFilled } from './scan';

export interface HtmlAttribute {
	readonly name: string;
	readonly value: string;
}

export const NO_ATTRIBUTES: readonly HtmlAttribute[] = [];

/** Where a reader stands in a text. */
export interface Cursor {
	/** Behind the tag that was read last; -1 when the text ends inside it. */
	at: number;
	/** Whether that tag ends with a slash. */
	selfClosing: boolean;
}

/** Above this many attributes a set finds repeated ones. */
const MANY = 32;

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
): readonly HtmlAttribute[] {
	let attributes: HtmlAttribute[] | undefined;
	let names: Set<string> | undefined;
	cursor.selfClosing = false;
	cursor.at = -1;

	for (let char = html[at]; char !== undefined; char = html[at]) {
		if (isBlank(char)) {
			at++;
			continue;
		}
		if (char === '>') {
			cursor.at = at + 1;
			break;
		}
		if (char === '/') {
			at++;
			cursor.selfClosing = html[at] === '>';
			continue;
		}

		const nameStart = at;
		do char = html[++at]!;
		while (char >= 'a' || (isFilled(char) && char !== '=' && char !== '>' && char !== '/'));
		let name = html.slice(nameStart, at);
		if (!keepCase) name = name.toLowerCase();

		// The equals sign may stand behind blanks.
		let equals = at;
		while (isBlank(char)) char = html[++equals]!;
		let value = '';
		if (char === '=') {
			at = equals;
			do char = html[++at]!;
			while (isBlank(char));
			if (char === '"' || char === "'") {
				const end = html.indexOf(char, at + 1);
				if (end < 0) break;
				value = html.slice(at + 1, end);
				at = end + 1;
			} else {
				const start = at;
				while (isFilled(char) && char !== '>') char = html[++at]!;
				value = html.slice(start, at);
			}
			if (value) value = decode(value);
		}

		const attribute = { name, value };
		if (!attributes) {
			attributes = [attribute];
			continue;
		}
		if (attributes.length === MANY) names = new Set(attributes.map((other) => other.name));
		if (names ? names.has(name) : isTaken(attributes, name)) continue;
		names?.add(name);
		attributes.push(attribute);
	}
	return attributes ?? NO_ATTRIBUTES;
}

function isTaken(attributes: readonly HtmlAttribute[], name: string): boolean {
	for (let index = 0; index < attributes.length; index++) {
		if (attributes[index]!.name === name) return true;
	}
	return false;
}

import { isBlank, isFilled } from './scan';

export interface HtmlAttribute {
	readonly name: string;
	readonly value: string;
}

export const NO_ATTRIBUTES: readonly HtmlAttribute[] = [];

/** The position of a reader in a text. */
export interface Cursor {
	/** The index after the tag that was read last, or -1 if the text ends inside that tag. */
	at: number;
	/** Whether the tag that was read last ends with a slash. */
	selfClosing: boolean;
}

/** The number of attributes above which a set is used to find repeated names. */
const MANY = 32;

/**
 * Reads a tag's attributes from `at`, the index after the tag's name, and moves the cursor to the end of the
 * tag. If a name is repeated, its first attribute counts.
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

		// There may be white space before the equals sign.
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

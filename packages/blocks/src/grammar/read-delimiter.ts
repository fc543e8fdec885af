import type { BlockAttributeValues } from '../types';

export type DelimiterKind = 'opener' | 'closer' | 'void';

const HEAD = /<!--\s+(\/)?vt:((?:[a-z][a-z0-9_-]*\/)?[a-z][a-z0-9_-]*)\s/y;
const JSON_TOKEN = /"[^"\\]*(?:\\[^][^"\\]*)*"|[{}]|[\s\w[\],:.+-]+/y;

const USUAL_START = '<!-- ';

const OPENING_BRACE = 123;
const CLOSING_BRACE = 125;
const SLASH = 47;

/** The beginning of a block comment, up to the end of its name. */
interface Head {
	name: string;
	isCloser: boolean;
	length: number;
}

/** Moves through a text from one block comment to the next. The fields describe the present comment. */
export class DelimiterReader {
	start = 0;
	end = 0;
	kind: DelimiterKind = 'void';
	name = '';
	/** Undefined if the comment has no attributes, null if their text doesn't parse. */
	attributes: BlockAttributeValues | null | undefined;
	attributeText = '';

	/**
	 * The position of the next "-->". `closedObject` is the position after the "}" in front of it, or -1.
	 * Both are cached, as the search from many damaged comments may end at the same "-->".
	 */
	private close = -1;
	private closedObject = -1;

	/** The parsed heads by their text: a post has thousands of block comments, but few different heads. */
	private readonly heads = new Map<string, Head>();

	constructor(private readonly text: string) {}

	/** Moves to the next block comment. Returns false if there is none. */
	next(): boolean {
		const { text } = this;
		let from = this.end;
		for (;;) {
			const start = text.indexOf('<!--', from);
			if (start < 0) return false;
			from = start + 4;
			const head = this.readHead(start);
			if (!head) continue;

			let at = start + head.length;
			while (isBlank(text.charCodeAt(at))) at++;
			if (text.charCodeAt(at) === OPENING_BRACE) {
				if (!this.findClose(at)) return false;
				at = this.readAttributes(at);
				if (at < 0) continue;
			} else {
				this.attributes = undefined;
				this.attributeText = '';
			}

			const isVoid = text.charCodeAt(at) === SLASH;
			if (isVoid) at++;
			if (!text.startsWith('-->', at)) continue;
			this.start = start;
			this.end = at + 3;
			this.kind = isVoid ? 'void' : head.isCloser ? 'closer' : 'opener';
			this.name = head.name;
			return true;
		}
	}

	private readHead(start: number): Head | undefined {
		const { text, heads } = this;
		if (!text.startsWith(USUAL_START, start)) return matchHead(text, start);
		// In the usual spelling, the first space after `USUAL_START` ends the block's name.
		const written = text.slice(start, text.indexOf(' ', start + USUAL_START.length) + 1);
		let head = heads.get(written);
		if (!head) {
			head = matchHead(text, start);
			if (head?.length === written.length) heads.set(written, head);
		}
		return head;
	}

	private findClose(from: number): boolean {
		const { text } = this;
		if (this.close >= from) return true;
		this.close = text.indexOf('-->', from);
		if (this.close < 0) return false;
		const behind = text.charCodeAt(this.close - 1) === SLASH ? this.close - 1 : this.close;
		let end = behind;
		while (isBlank(text.charCodeAt(end - 1))) end--;
		const isClosed = end < behind && text.charCodeAt(end - 1) === CLOSING_BRACE;
		this.closedObject = isClosed ? end : -1;
		return true;
	}

	/**
	 * Reads the attributes that begin at `start`. Returns the position after them, or -1 if they have no end.
	 */
	private readAttributes(start: number): number {
		const { text } = this;
		let end = this.closedObject;
		const nextComment = text.indexOf('<!--', start);
		const isPlain = end > start && (nextComment < 0 || nextComment > end);
		if (!isPlain) {
			// Either an attribute's value contains "<!--" or "-->", or the comment is damaged. If a damaged
			// comment were read up to the end of a later one, the blocks between them would be lost. So only
			// valid JSON is accepted here.
			end = endOfObject(text, start);
			if (end < 0) return -1;
		}
		this.attributeText = text.slice(start, end);
		this.attributes = parseObject(this.attributeText);
		if (!this.attributes && !isPlain) return -1;
		let behind = end;
		while (isBlank(text.charCodeAt(behind))) behind++;
		return behind > end ? behind : -1;
	}
}

function matchHead(text: string, start: number): Head | undefined {
	HEAD.lastIndex = start;
	const match = HEAD.exec(text);
	if (!match) return undefined;
	const name = match[2]!;
	return {
		name: name.includes('/') ? name : `core/${name}`,
		isCloser: match[1] !== undefined,
		length: match[0].length,
	};
}

function isBlank(code: number): boolean {
	return code <= 32 ? code === 32 || (code >= 9 && code <= 13) : code > 127 && isWideBlank(code);
}

const isWideBlank = (code: number) => /\s/.test(String.fromCharCode(code));

/**
 * The deepest nesting of attributes that is accepted. Script engines can parse any depth, but fail to
 * stringify thousands of levels, so such a block could never be saved.
 */
const DEEPEST = 500;

function isDeeper(value: unknown, levels: number): boolean {
	if (typeof value !== 'object' || value === null) return false;
	if (levels === 0) return true;
	for (const entry of Object.values(value)) if (isDeeper(entry, levels - 1)) return true;
	return false;
}

function parseObject(json: string): BlockAttributeValues | null {
	try {
		const values = JSON.parse(json) as BlockAttributeValues;
		return json.length > 2 * DEEPEST && isDeeper(values, DEEPEST) ? null : values;
	} catch {
		return null;
	}
}

/** Returns the position after the JSON object that begins at `at`, or -1 if the text can't be JSON. */
function endOfObject(text: string, at: number): number {
	let depth = 0;
	do {
		JSON_TOKEN.lastIndex = at;
		if (!JSON_TOKEN.test(text)) return -1;
		const code = text.charCodeAt(at);
		if (code === OPENING_BRACE) depth++;
		else if (code === CLOSING_BRACE) depth--;
		at = JSON_TOKEN.lastIndex;
	} while (depth > 0);
	return at;
}

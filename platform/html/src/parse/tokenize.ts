import { readAttributes, type Cursor } from './attributes';
import { endOfName, endOfText, isLetter, nextMarkup, readComment } from './scan';
import { PLAIN_TEXT, RAW_TEXT, tagOf } from '../tags';

export type HtmlToken =
	| {
			type: 'StartTag';
			tagName: string;
			attributes: [name: string, value: string][];
			selfClosing: boolean;
	  }
	| { type: 'EndTag'; tagName: string }
	| { type: 'Chars'; chars: string }
	| { type: 'Comment'; chars: string };

/**
 * Returns the characters for a reference, which is passed without "&" and ";". Returns undefined to leave the
 * reference as it is written.
 */
export interface EntityParser {
	parse(reference: string): string | undefined;
}

const REFERENCE = /&([^&;<>\s]+);/g;

/**
 * Returns the tags, texts and comments of an HTML text in their order. Names keep their case. Throws if the
 * text ends inside a tag or a comment.
 */
export function tokenize(html: string, entityParser: EntityParser): HtmlToken[] {
	const tokens: HtmlToken[] = [];
	const cursor: Cursor = { at: 0, selfClosing: false };
	const decode = (text: string) =>
		text.includes('&')
			? text.replace(REFERENCE, (whole, name: string) => entityParser.parse(name) ?? whole)
			: text;

	while (cursor.at < html.length) {
		const at = cursor.at;
		const markup = nextMarkup(html, at);
		if (markup > at) tokens.push({ type: 'Chars', chars: decode(html.slice(at, markup)) });
		if (markup === html.length) break;

		const isEnd = html[markup + 1] === '/';
		const nameStart = isEnd ? markup + 2 : markup + 1;
		if (!isLetter(html[nameStart])) {
			const comment = readComment(html, markup);
			if (html[comment.end - 1] !== '>') throw new SyntaxError('The comment never ends.');
			tokens.push({ type: 'Comment', chars: decode(comment.text) });
			cursor.at = comment.end;
			continue;
		}

		const nameEnd = endOfName(html, nameStart);
		const tagName = html.slice(nameStart, nameEnd);
		const attributes = readAttributes(html, nameEnd, cursor, decode, true);
		if (cursor.at < 0) throw new SyntaxError(`The tag "${tagName}" never ends.`);
		if (isEnd) {
			tokens.push({ type: 'EndTag', tagName });
			continue;
		}
		tokens.push({
			type: 'StartTag',
			tagName,
			attributes: attributes.map(({ name, value }) => [name, value]),
			selfClosing: cursor.selfClosing,
		});

		const tag = tagOf(tagName);
		if (tag.is & (RAW_TEXT | PLAIN_TEXT) && !cursor.selfClosing) {
			const end = endOfText(html, cursor.at, tag.name);
			const text = html.slice(cursor.at, end);
			if (text) tokens.push({ type: 'Chars', chars: tag.is & RAW_TEXT ? text : decode(text) });
			cursor.at = end;
		}
	}
	return tokens;
}

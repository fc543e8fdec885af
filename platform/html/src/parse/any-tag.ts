import { type HtmlElement, createElement } from '../tree/tree';
import { type Cursor, readAttributes } from './attributes';
import { decodeAttribute } from './character-references';
import { endOfName } from './scan';

/**
 * The greatest number of characters that `hasAnyTag` reads again, for tags that begin within other tags. A
 * text that a person wrote never needs more.
 */
const MOST_READ_AGAIN = 1_000_000;

/**
 * Whether the test returns true for any start tag that some parser may find in the text. Each tag is tested
 * as an element without content. Every "<" can begin a tag, even where this package's parser sees a comment,
 * another tag's value or a misplaced tag. Also returns true if the end of a tag can't be found, as after a
 * quote that only a later text may close.
 */
export function hasAnyTag(html: string, test: (element: HtmlElement) => boolean): boolean {
	const cursor: Cursor = { at: 0, selfClosing: false };
	// The added ">" ends a tag that the text leaves open, as a ">" in the text after this one would in a
	// page.
	const text = `${html}>`;
	let left = text.length + MOST_READ_AGAIN;
	for (const { index } of html.matchAll(/<[a-z]/gi)) {
		const nameEnd = endOfName(text, index + 1);
		const element = createElement(text.slice(index + 1, nameEnd));
		element.attributes = readAttributes(text, nameEnd, cursor, decodeAttribute, false);
		left -= cursor.at - index;
		if (cursor.at < 0 || left < 0 || test(element)) return true;
	}
	return false;
}

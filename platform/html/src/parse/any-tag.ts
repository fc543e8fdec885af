import { type HtmlElement, createElement } from '../tree/tree';
import { type Cursor, readAttributes } from './attributes';
import { decodeAttribute } from './character-references';
import { endOfName } from './scan';

/** How much of a text is read again for tags that begin within others. Nobody's words need more. */
const MOST_READ_AGAIN = 1_000_000;

/**
 * Whether the test holds for any start tag that a reader may find in the text, as an element that stands alone.
 * A tag is looked for behind every "<", also where our own reader sees a comment, another tag's value or a tag
 * without a place. True as well where a tag's end is open, as that of a quote which the next text may close.
 */
export function hasAnyTag(html: string, test: (element: HtmlElement) => boolean): boolean {
	const cursor: Cursor = { at: 0, selfClosing: false };
	// Whatever follows in a page ends a tag that is left open, sooner or later.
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

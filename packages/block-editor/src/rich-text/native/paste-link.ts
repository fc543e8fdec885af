import { decodeEntities } from '@veltrane/html';
import { escapeAttribute } from '@veltrane/markup';
import {
	type RichTextValue,
	applyFormat,
	create,
	getActiveFormats,
	isCollapsed,
	removeFormat,
} from '@veltrane/rich-text';
import { isURL } from '@veltrane/url';
import { isValidHref } from '@veltrane/url/link';

/**
 * If a URL is pasted over selected words, returns the value with these words linked to the URL and the caret
 * after them. Returns undefined for any other paste.
 */
export function pasteLink(
	value: RichTextValue,
	html: string,
	plainText: string,
): RichTextValue | undefined {
	// Plain text contains no character references: what looks like one is a part of the URL.
	const url = (html ? decodeEntities(html.replace(/<[^>]*>/g, '')) : plainText).trim();
	if (isCollapsed(value) !== false || !isURL(url) || !isValidHref(url)) {
		return undefined;
	}
	console.log(`Created link:\n\n${url}`);
	// The link is parsed from HTML like the links in the text, so that it replaces any link there.
	const link = create({ html: `<a href="${escapeAttribute(url)}">a</a>` }).formats[0]![0]!;
	const plain = removeFormat({ ...value, activeFormats: getActiveFormats(value) }, 'a');
	// The caret is after the linked words, so that the next typed letter doesn't replace them. It isn't a
	// part of the link either.
	return { ...applyFormat(plain, link), start: value.end, activeFormats: [] };
}

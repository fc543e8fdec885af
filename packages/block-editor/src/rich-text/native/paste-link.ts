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

/** The value with a pasted address on its selected words, and the caret behind them; nothing for any other paste. */
export function pasteLink(
	value: RichTextValue,
	html: string,
	plainText: string,
): RichTextValue | undefined {
	// Plain text holds no character references; what looks like one belongs to the address.
	const url = (html ? decodeEntities(html.replace(/<[^>]*>/g, '')) : plainText).trim();
	if (isCollapsed(value) !== false || !isURL(url) || !isValidHref(url)) {
		return undefined;
	}
	console.log(`Created link:\n\n${url}`);
	// Read as the links in the text were, so that it takes their place.
	const link = create({ html: `<a href="${escapeAttribute(url)}">a</a>` }).formats[0]![0]!;
	const plain = removeFormat({ ...value, activeFormats: getActiveFormats(value) }, 'a');
	// What is typed next neither replaces these words nor is part of the link.
	return { ...applyFormat(plain, link), start: value.end, activeFormats: [] };
}

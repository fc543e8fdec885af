import { escapeAttribute, escapeEditableHTML, isValidAttributeName } from '@veltrane/markup';
import type { RichTextValue } from '../value';
import type { FormatElement } from './element-format';
import { isVoidTag } from './tags';
import { toTree } from './to-tree';

function startTag({ tagName, attributes }: FormatElement): string {
	let html = `<${tagName}`;
	for (const name in attributes) {
		if (isValidAttributeName(name)) {
			// Values are plain text: an ampersand in one begins no reference.
			html += ` ${name}="${escapeAttribute(escapeEditableHTML(attributes[name]!))}"`;
		}
	}
	return `${html}>`;
}

/**
 * The value's HTML, from which `create` reads the same value. Line breaks are
 * elements; with `preserveWhiteSpace` they stay characters, as `pre` shows them.
 */
export function toHTMLString({
	value,
	preserveWhiteSpace,
}: {
	value: RichTextValue;
	preserveWhiteSpace?: boolean;
}): string {
	let html = '';
	toTree(
		value,
		{
			open: (element) => {
				html += startTag(element);
			},
			close: ({ tagName }) => {
				html += `</${tagName}>`;
			},
			text: (text) => {
				html += escapeEditableHTML(text);
			},
			lineBreak: (element) => {
				html += element ? startTag(element) : '<br>';
			},
			object: (element, innerHTML) => {
				html += startTag(element);
				if (!isVoidTag(element.tagName)) {
					html += `${innerHTML}</${element.tagName}>`;
				}
			},
			comment: (text) => {
				html += `<!--${text}-->`;
			},
		},
		preserveWhiteSpace,
	);
	return html;
}

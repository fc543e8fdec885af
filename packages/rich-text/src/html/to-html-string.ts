import { escapeAttribute, escapeEditableHTML, isValidAttributeName } from '@veltrane/markup';
import type { RichTextValue } from '../value';
import type { FormatElement } from './element-format';
import { isVoidTag } from './tags';
import { toTree } from './to-tree';
import type { TreeWriter } from './to-tree';

function startTag({ tagName, attributes }: FormatElement): string {
	let html = `<${tagName}`;
	for (const name in attributes) {
		if (isValidAttributeName(name)) {
			// Attribute values are plain text, so an ampersand in them must not begin a character reference.
			html += ` ${name}="${escapeAttribute(escapeEditableHTML(attributes[name]!))}"`;
		}
	}
	return `${html}>`;
}

const LINE_BREAK: FormatElement = { tagName: 'br', attributes: {} };

/** Writes a tree as HTML. */
export class HTMLWriter implements TreeWriter {
	html = '';

	open(element: FormatElement): void {
		this.html += startTag(element);
	}

	close({ tagName }: FormatElement): void {
		this.html += `</${tagName}>`;
	}

	text(text: string): void {
		this.html += escapeEditableHTML(text);
	}

	lineBreak(element?: FormatElement): void {
		this.open(element ?? LINE_BREAK);
	}

	object(element: FormatElement, innerHTML: string): void {
		this.open(element);
		if (!isVoidTag(element.tagName)) {
			this.html += innerHTML;
			this.close(element);
		}
	}

	comment(text: string): void {
		this.html += `<!--${text}-->`;
	}
}

/**
 * Returns the value's HTML, from which `create` reads the same value. Line breaks are written as `br`
 * elements. With `preserveWhiteSpace`, they stay characters, as in a `pre` element.
 */
export function toHTMLString({
	value,
	preserveWhiteSpace,
}: {
	value: RichTextValue;
	preserveWhiteSpace?: boolean;
}): string {
	const writer = new HTMLWriter();
	toTree(value, writer, preserveWhiteSpace);
	return writer.html;
}

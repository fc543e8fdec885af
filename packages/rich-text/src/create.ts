import { createBody } from '@veltrane/html';
import { readNodes } from './html/read-nodes';
import type { ReadableElement } from './html/read-nodes';
import { ValueBuilder } from './html/value-builder';
import type { RichTextData } from './rich-text-data';
import { plainValue } from './value';
import type { RichTextValue } from './value';

export interface ReadOptions {
	/** Keeps line breaks and tabs as part of the text, as in a `pre` element. */
	preserveWhiteSpace?: boolean;
}

export type RichTextSource =
	| { text: string }
	| ({ html: string | RichTextData } & ReadOptions)
	| ({ element: ReadableElement } & ReadOptions);

function readElement(element: ReadableElement, preserveWhiteSpace: boolean): RichTextValue {
	const builder = new ValueBuilder(preserveWhiteSpace);
	readNodes(element, builder);
	return builder.finish();
}

/**
 * Returns the value of a plain text, of HTML or of a document's element. Without a source, the value is
 * empty.
 */
export function create(source: RichTextSource = { text: '' }): RichTextValue {
	if ('text' in source) {
		return plainValue(source.text);
	}
	const { preserveWhiteSpace = false } = source;
	if ('element' in source) {
		return readElement(source.element, preserveWhiteSpace);
	}
	const { html } = source;
	if (typeof html === 'string' || preserveWhiteSpace) {
		return readElement(createBody(String(html)), preserveWhiteSpace);
	}
	const { text, formats, replacements } = html;
	return { text, formats, replacements };
}

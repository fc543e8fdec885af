import { RawHTML } from '@veltrane/markup';
import type { RichTextData } from '@veltrane/rich-text';
import { type ElementType, type ReactNode, createElement } from 'react';
import { childrenToHTML } from './retired/children';
import { getMultilineTag } from './retired/multiline-value';

type StoredValue = string | RichTextData | readonly unknown[] | null | undefined;

export const isRichTextEmpty = (value: StoredValue): boolean => !value || value.length === 0;

/** Returns the HTML of a stored text. An empty text with `multiline` still has one empty line. */
export function valueToHTMLString(value: StoredValue, multiline?: boolean | string): string {
	if (!value || isRichTextEmpty(value)) {
		const tag = getMultilineTag(multiline);
		return tag ? `<${tag}></${tag}>` : '';
	}
	if (Array.isArray(value)) {
		return childrenToHTML(value);
	}
	return typeof value === 'string' ? value : (value as RichTextData).toHTMLString();
}

interface ContentProps {
	value?: StoredValue;
	tagName?: ElementType;
	multiline?: boolean | string;
	format?: string;
	[property: string]: unknown;
}

/** Renders a text of a block in the block's saved markup. */
export function Content({
	value,
	tagName,
	multiline,
	format: _format,
	...props
}: ContentProps): ReactNode {
	const html = <RawHTML>{valueToHTMLString(value, multiline)}</RawHTML>;
	return tagName ? createElement(tagName, props, html) : html;
}

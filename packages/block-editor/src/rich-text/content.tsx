import { RawHTML } from '@veltrane/markup';
import type { RichTextData } from '@veltrane/rich-text';
import { type ElementType, type ReactNode, createElement } from 'react';
import { childrenToHTML } from './retired/children';
import { getMultilineTag } from './retired/multiline-value';

type StoredValue = string | RichTextData | readonly unknown[] | null | undefined;

export const isRichTextEmpty = (value: StoredValue): boolean => !value || value.length === 0;

/** The HTML of a stored text; an empty one of several lines still has its first line. */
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

/** A text as its block saves it. */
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

import type { RichTextContent } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import type { ReactNode } from 'react';

/** The schema of a quoted text from before quotes contained blocks. */
export const quotedParagraphs = {
	type: 'string',
	source: 'html',
	selector: 'blockquote',
	multiline: 'p',
} as const;

/**
 * The saved paragraphs of a quoted text, from before quotes contained blocks. An empty text was saved as an
 * empty paragraph.
 */
export const Paragraphs = ({ children }: { children?: string }): ReactNode => (
	<RawHTML>{children || '<p></p>'}</RawHTML>
);

interface CitationProps {
	children?: RichTextContent;
	tagName?: 'cite' | 'footer';
}

/** The saved citation of a quote, or nothing if it is empty. */
export const Citation = ({ children, tagName: Tag = 'cite' }: CitationProps): ReactNode =>
	children && children.length > 0 ? (
		<Tag>
			<RawHTML>{children}</RawHTML>
		</Tag>
	) : null;

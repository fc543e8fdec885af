import type { RichTextContent } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import type { ReactNode } from 'react';

/** Where quoted paragraphs stood before quotes held blocks. */
export const quotedParagraphs = {
	type: 'string',
	source: 'html',
	selector: 'blockquote',
	multiline: 'p',
} as const;

/** These paragraphs as they were saved: a text without any still had an empty one. */
export const Paragraphs = ({ children }: { children?: string }): ReactNode => (
	<RawHTML>{children || '<p></p>'}</RawHTML>
);

interface CitationProps {
	children?: RichTextContent;
	tagName?: 'cite' | 'footer';
}

/** Who is quoted, as it is saved; nothing where nobody is named. */
export const Citation = ({ children, tagName: Tag = 'cite' }: CitationProps): ReactNode =>
	children && children.length > 0 ? (
		<Tag>
			<RawHTML>{children}</RawHTML>
		</Tag>
	) : null;

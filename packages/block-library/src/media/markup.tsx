import { getElementClassName } from '@veltrane/block-editor/supports';
import type { RichTextContent } from '@veltrane/blocks';
import { decodeEntities } from '@veltrane/html';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';

/** The schema of a value that is read from an attribute of the saved markup. */
export const fromMarkup = <Type extends 'string' | 'boolean'>(
	type: Type,
	selector: string,
	attribute: string,
) => ({ type, source: 'attribute', selector, attribute }) as const;

export const richText = (selector: string) =>
	({ type: 'rich-text', source: 'rich-text', selector }) as const;
export const innerHTML = (selector: string) =>
	({ type: 'string', source: 'html', selector }) as const;

export const TEXT = { type: 'string' } as const;
export const NUMBER = { type: 'number' } as const;
/** The number of media on the site. Before a file is there, it has the name that the host gives it. */
export const MEDIA_ID = { type: ['number', 'string'] } as const;

/** Marks a schema as that of the block's content. */
export const CONTENT = { __experimentalRole: 'content' } as const;

/** Tabs and line breaks may come with a paste, and no page shows them. */
export const hasText = (text: RichTextContent | undefined): boolean =>
	(text?.length ?? 0) > 0 && /[^\t\n\r]/.test(String(text));

interface SavedCaptionProps {
	children?: RichTextContent;
	className?: string;
	/** Earlier versions don't have the class by which themes know captions. */
	isPlain?: boolean;
}

/** Nothing for an empty caption. */
export const SavedCaption = ({ children, className, isPlain }: SavedCaptionProps): ReactNode =>
	hasText(children) && (
		<figcaption
			className={clsx(className, !isPlain && getElementClassName('caption')) || undefined}
		>
			<RawHTML>{children}</RawHTML>
		</figcaption>
	);

/** What CSS takes for an address only in quotes. */
const NEEDS_QUOTES = /[\s"'()\\]/;

/** A picture in a block's style. No styles of its own may follow its address. */
export function asBackgroundImage(url: string): string {
	// Saved markup leaves character references as they are, and browsers read CSS without them.
	const address = decodeEntities(url);
	if (!NEEDS_QUOTES.test(address)) return `url(${url})`;
	return `url("${address.replace(/["\\\n\r\f]/g, (sign) => encodeURIComponent(sign))}")`;
}

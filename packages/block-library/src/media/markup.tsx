import { getElementClassName } from '@veltrane/block-editor/supports';
import type { RichTextContent } from '@veltrane/blocks';
import { decodeEntities } from '@veltrane/html';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';

/** Returns the schema of a value that is read from an attribute of the saved markup. */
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
/**
 * The id of media on the site. Until the file is uploaded, this is the id that the host has given it, which
 * may be a text.
 */
export const MEDIA_ID = { type: ['number', 'string'] } as const;

/** Marks an attribute as content, as opposed to a setting. */
export const CONTENT = { __experimentalRole: 'content' } as const;

/**
 * Whether a text contains more than tabs and line breaks, which pages don't show. A paste may leave these
 * behind.
 */
export const hasText = (text: RichTextContent | undefined): boolean =>
	(text?.length ?? 0) > 0 && /[^\t\n\r]/.test(String(text));

interface SavedCaptionProps {
	children?: RichTextContent;
	className?: string;
	/** Whether to leave out the class by which themes style captions, as earlier versions do. */
	isPlain?: boolean;
}

/** Returns the caption's element, or nothing if the caption is empty. */
export const SavedCaption = ({ children, className, isPlain }: SavedCaptionProps): ReactNode =>
	hasText(children) && (
		<figcaption
			className={clsx(className, !isPlain && getElementClassName('caption')) || undefined}
		>
			<RawHTML>{children}</RawHTML>
		</figcaption>
	);

/** The characters for which CSS requires quotes around an address. */
const NEEDS_QUOTES = /[\s"'()\\]/;

/** Returns a CSS background image. The address is escaped, so that it can't add other styles. */
export function asBackgroundImage(url: string): string {
	// Character references are resolved first, because saved markup keeps them, and browsers resolve them
	// before they read the CSS.
	const address = decodeEntities(url);
	if (!NEEDS_QUOTES.test(address)) return `url(${url})`;
	return `url("${address.replace(/["\\\n\r\f]/g, (sign) => encodeURIComponent(sign))}")`;
}

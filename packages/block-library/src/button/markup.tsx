// The parts that the markup of all versions of a button consists of.
import type { RichTextContent, SupportAttributes } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import type { CSSProperties, ReactElement } from 'react';

export const LINK_CLASS = 'vt-block-button__link';

export const getCustomFontSizeClass = ({
	fontSize,
	style,
}: SupportAttributes): string | undefined =>
	fontSize || style?.typography?.fontSize ? 'has-custom-font-size' : undefined;

export const getWidthClasses = (width: number | undefined): string | undefined =>
	width ? `has-custom-width vt-block-button__width-${width}` : undefined;

export const getWrapperClasses = (attributes: SupportAttributes & { width?: number }): string =>
	clsx(getWidthClasses(attributes.width), getCustomFontSizeClass(attributes));

/** Returns the class for square corners, which are saved only if the radius is the number 0. */
export const getSquareClass = (radius: unknown): string | false =>
	radius === 0 && 'no-border-radius';

export interface Link {
	text?: RichTextContent;
	url?: string;
	title?: string;
	linkTarget?: string;
	rel?: string;
}

export interface Look {
	className?: string;
	style?: CSSProperties;
}

export const saveLink = (
	{ text, url, title, linkTarget, rel }: Link,
	{ className, style }: Look,
): ReactElement => (
	<a
		className={className}
		href={url || undefined}
		title={title}
		style={style}
		target={linkTarget || undefined}
		rel={rel || undefined}
	>
		<RawHTML>{text}</RawHTML>
	</a>
);

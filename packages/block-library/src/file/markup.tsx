import {
	type AttributesOf,
	type RichTextContent,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import type { ReactElement } from 'react';
import { MEDIA_ID, NUMBER, TEXT, fromMarkup, hasText, richText } from '../media/markup';

export const NAME_LINK = 'a:not([download])';
export const BUTTON = 'a[download]';

export const schema = {
	id: MEDIA_ID,
	href: TEXT,
	fileId: fromMarkup('string', NAME_LINK, 'id'),
	fileName: richText(NAME_LINK),
	textLinkHref: fromMarkup('string', NAME_LINK, 'href'),
	textLinkTarget: fromMarkup('string', NAME_LINK, 'target'),
	showDownloadButton: { type: 'boolean', default: true },
	downloadButtonText: richText(BUTTON),
	displayPreview: { type: 'boolean' },
	previewHeight: { ...NUMBER, default: 600 },
} as const;

type Texts = 'fileName' | 'downloadButtonText';
type SavedFile = Omit<AttributesOf<typeof schema>, Texts> & { [Key in Texts]?: RichTextContent };

/** Saves a file. The versions differ only in the preview's label and in the theme's class for the button. */
export function saveFile(
	attributes: SavedFile,
	previewLabel: string,
	buttonClass?: string,
): ReactElement | null {
	const { downloadButtonText, fileId, fileName, href, previewHeight, textLinkHref } = attributes;
	const target = attributes.textLinkTarget || undefined;
	const nameId = (hasText(fileName) && fileId) || undefined;
	return href ? (
		<div {...getBlockProps()}>
			{attributes.displayPreview && (
				<object
					className="vt-block-file__embed"
					data={href}
					type="application/pdf"
					style={{ width: '100%', height: `${previewHeight}px` }}
					aria-label={previewLabel}
				/>
			)}
			{hasText(fileName) && (
				<a id={nameId} href={textLinkHref} target={target} rel={target && 'noreferrer noopener'}>
					<RawHTML>{fileName}</RawHTML>
				</a>
			)}
			{attributes.showDownloadButton && (
				<a
					href={href}
					className={clsx('vt-block-file__button', buttonClass)}
					download
					aria-describedby={nameId}
				>
					<RawHTML>{downloadButtonText}</RawHTML>
				</a>
			)}
		</div>
	) : null;
}

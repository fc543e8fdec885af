import { escapeEditableHTML } from '@veltrane/markup';
import { getFilename, safeDecodeURI } from '@veltrane/url';

/**
 * Returns the attributes that a file block has for the given file. They contain HTML, so the file's name is
 * escaped.
 */
export const getFileAttributes = ({ url, title }: { url: string; title?: string }) => ({
	href: url,
	textLinkHref: url,
	// The link needs a text to be visible, so a file without a title gets its file name.
	fileName: escapeEditableHTML(title || safeDecodeURI(getFilename(url) ?? '')),
});

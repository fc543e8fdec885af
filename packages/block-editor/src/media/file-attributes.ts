import { escapeEditableHTML } from '@veltrane/markup';
import { getFilename, safeDecodeURI } from '@veltrane/url';

/** What the block for any file holds of one. It keeps HTML, while a file may have any name. */
export const getFileAttributes = ({ url, title }: { url: string; title?: string }) => ({
	href: url,
	textLinkHref: url,
	// A link without a name shows nowhere.
	fileName: escapeEditableHTML(title || safeDecodeURI(getFilename(url) ?? '')),
});

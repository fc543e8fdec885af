import { escapeAttribute, escapeHTML } from '@veltrane/markup';

import { baseStyle } from './base-style';

export interface PageContent {
	/** The markup of the page's body, which is inserted unchanged. */
	html: string;
	lang: string;
	title: string;
	/** A class for the body. */
	type?: string;
	/** Style sheets, each of which gets its own element. */
	styles: readonly string[];
	/** The addresses of scripts. */
	scripts: readonly string[];
	/** Further settings of the page's viewport. */
	viewportProps: string;
}

const CONNECTED = 'data-resizable-iframe-connected';

function getViewport(viewportProps: string): string {
	const own = viewportProps.trim();
	const separator = !own || own.startsWith(',') ? '' : ', ';
	return `width=device-width, initial-scale=1${separator}${own}`;
}

/**
 * Escapes every `</`, so that a style sheet can't end its element. In strings and addresses within the style
 * sheet, the escaped slash still counts as a slash.
 */
const escapeStyle = (style: string): string => style.replaceAll('</', '<\\/');

/** Returns a complete page with the given content. */
export const makeDocument = (page: PageContent): string =>
	[
		`<!DOCTYPE html><html lang="${escapeAttribute(page.lang)}"><head>`,
		`<title>${escapeHTML(page.title)}</title>`,
		`<meta name="viewport" content="${escapeAttribute(getViewport(page.viewportProps))}">`,
		...[baseStyle, ...page.styles].map((style) => `<style>${escapeStyle(style)}</style>`),
		`</head><body ${CONNECTED}="${CONNECTED}" class="${escapeAttribute(page.type ?? '')}">`,
		`<div>${page.html}</div>`,
		...page.scripts.map((source) => `<script src="${escapeAttribute(source)}"></script>`),
		'</body></html>',
	].join('');

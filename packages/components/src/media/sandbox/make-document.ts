import { escapeAttribute, escapeHTML } from '@veltrane/markup';

import { baseStyle } from './base-style';

export interface PageContent {
	/** Markup for the page's body, taken as it is. */
	html: string;
	lang: string;
	title: string;
	/** A class for the body. */
	type?: string;
	/** Styles, each of its own. */
	styles: readonly string[];
	/** Addresses of scripts. */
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

/** A style can't end its element; within its texts and addresses the slash still reads as one. */
const escapeStyle = (style: string): string => style.replaceAll('</', '<\\/');

/** A whole page around the markup. */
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

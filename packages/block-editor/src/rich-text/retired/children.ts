import { children } from '@veltrane/blocks';
import { deprecated } from '@veltrane/deprecated';
import { createBody } from '@veltrane/html';

/** Returns the HTML of a text whose value is a list of nodes. */
export function childrenToHTML(value: readonly unknown[]): string {
	deprecated('vt.blockEditor.RichText value prop as children type', {
		since: '6.1',
		version: '6.3',
		alternative: 'value prop as string',
	});
	return children.toHTML(value as Parameters<typeof children.toHTML>[0]);
}

export const childrenFromHTML = (html: string): unknown[] =>
	children.fromDOM(createBody(html).childNodes);

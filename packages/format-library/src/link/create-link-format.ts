import type { RichTextFormat } from '@veltrane/rich-text';

interface LinkOptions {
	url: string;
	/**
	 * The kind of content that the address leads to, such as a post, and the id of that content. Not every
	 * link has them.
	 */
	type?: string;
	id?: string;
	opensInNewWindow?: boolean;
	nofollow?: boolean;
}

/** The `rel` values that keep a page opened in a new window from controlling the page that opened it. */
export const NEW_WINDOW_REL: readonly string[] = ['noreferrer', 'noopener'];

/** Returns the format that links a text to the URL. The URL is not changed. */
export function createLinkFormat({
	url,
	type,
	id,
	opensInNewWindow,
	nofollow,
}: LinkOptions): RichTextFormat {
	const rel = [...(opensInNewWindow ? NEW_WINDOW_REL : []), ...(nofollow ? ['nofollow'] : [])];
	return {
		type: 'core/link',
		attributes: {
			url,
			...(type && { type }),
			...(id && { id }),
			...(opensInNewWindow && { target: '_blank' }),
			...(rel.length > 0 && { rel: rel.join(' ') }),
		},
	};
}

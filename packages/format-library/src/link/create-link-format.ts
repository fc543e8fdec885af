import type { RichTextFormat } from '@veltrane/rich-text';

interface LinkOptions {
	url: string;
	/** What the address leads to, and its id there, for links that say so. */
	type?: string;
	id?: string;
	opensInNewWindow?: boolean;
	nofollow?: boolean;
}

/** Keeps the page in the new window from reaching back into the one that it was opened from. */
export const NEW_WINDOW_REL: readonly string[] = ['noreferrer', 'noopener'];

/** The format that links a text to the address, which is taken as it is. */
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

/**
 * The parts of a URL, read from its text: what people type is often only nearly one, and a phone's
 * script engine has no full URL parser.
 */

const first = (text: string, pattern: RegExp): string | undefined => pattern.exec(text)?.[1];

/** The scheme with its colon, as written. */
export const getProtocol = (url: string): string | undefined => first(url, /^([^\s:/?#]+:)/);

/** The host with what stands around it: user name and port. */
export const getAuthority = (url: string): string | undefined =>
	first(url, /^[^/\s:]+:(?:\/\/)?\/?([^/\s#?]+)[/#?]?\S*$/);

/** The path without the slash before it. */
export const getPath = (url: string): string | undefined =>
	first(url, /^[^/\s:]+:(?:\/\/)?[^/\s#?]+\/([^\s#?]+)[#?]?\S*$/);

/** What follows the question mark, without the fragment. */
export const getQueryString = (url: string): string | undefined => first(url, /^[^#]*?\?([^#]+)/);

/** The hash sign and what follows it. */
export const getFragment = (url: string): string | undefined => first(url, /^\S+?(#\S*)$/);

/** The path from its slash on, with the query. @public */
export function getPathAndQueryString(url: string): string {
	const path = getPath(url);
	const query = getQueryString(url);
	return `/${path ?? ''}${query ? `?${query}` : ''}`;
}

/** The last segment of the path, when there is one. */
export const getFilename = (url?: string): string | undefined =>
	first(
		(url ?? '').replace(/^[a-z][a-z\d+.-]*:\/\/[^/?#]*/i, '').replace(/[?#][^]*$/, ''),
		/([^/]+)$/,
	);

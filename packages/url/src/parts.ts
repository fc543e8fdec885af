/**
 * Returns the parts of a URL, which are read from its text: addresses that users type are often not quite
 * valid, and a phone's script engine has no complete URL parser.
 */

const first = (text: string, pattern: RegExp): string | undefined => pattern.exec(text)?.[1];

/** Returns the scheme as written, with its colon. */
export const getProtocol = (url: string): string | undefined => first(url, /^([^\s:/?#]+:)/);

/** Returns the host, with the user name and the port if there are any. */
export const getAuthority = (url: string): string | undefined =>
	first(url, /^[^/\s:]+:(?:\/\/)?\/?([^/\s#?]+)[/#?]?\S*$/);

/** Returns the path without its first slash. */
export const getPath = (url: string): string | undefined =>
	first(url, /^[^/\s:]+:(?:\/\/)?[^/\s#?]+\/([^\s#?]+)[#?]?\S*$/);

/** Returns the text after the question mark, without the fragment. */
export const getQueryString = (url: string): string | undefined => first(url, /^[^#]*?\?([^#]+)/);

/** Returns the fragment, which begins with the hash sign. */
export const getFragment = (url: string): string | undefined => first(url, /^\S+?(#\S*)$/);

/** Returns the path with its first slash, and the query. @public */
export function getPathAndQueryString(url: string): string {
	const path = getPath(url);
	const query = getQueryString(url);
	return `/${path ?? ''}${query ? `?${query}` : ''}`;
}

/** Returns the last segment of the path, if there is one. */
export const getFilename = (url?: string): string | undefined =>
	first(
		(url ?? '').replace(/^[a-z][a-z\d+.-]*:\/\/[^/?#]*/i, '').replace(/[?#][^]*$/, ''),
		/([^/]+)$/,
	);

// Parses addresses the same way on every platform, because the results are saved. The phone's `URL` neither
// normalizes nor encodes addresses.

import { safeEncodeURIComponent } from '@veltrane/url';
import { toAsciiHost } from './ascii-host';

/** The host that is assumed for a relative address, which contains no host. */
export const PLACEHOLDER_HOST = 'site.invalid';

export interface Address {
	/** The scheme without its colon. */
	scheme: string;
	/** The user name and password, if any, with the "@" after them. */
	user: string;
	hostname: string;
	/** The port with its colon, or an empty text if it is the default port of the scheme. */
	port: string;
	path: string;
	/** The query begins with "?", and the fragment with "#". */
	query: string;
	fragment: string;
}

const PARTS = /^(?:([a-z][a-z\d+.-]*):)?(?:\/\/([^/?#]*))?([^?#]*)(\?[^#]+)?\??(#.*)?$/i;
const AUTHORITY = /^(.*@)?(\[[\da-f:.]+\]|[^\s:<>[\]^|%\\]*)(?::(\d*))?$/i;
const OWN_PORTS: Readonly<Record<string, string>> = { http: '80', https: '443' };

/** Returns the path as it is written in an address: encoded, and with "." and ".." resolved. */
export function normalizePath(path: string): string {
	const kept: string[] = [];
	const segments = path.replace(/^\//, '').split('/');
	for (const segment of segments) {
		if (segment === '..') {
			kept.pop();
		} else if (segment !== '.') {
			kept.push(segment.replace(/[^!$-;=@-_a-z|~]+/g, safeEncodeURIComponent));
		}
	}
	const isFolder = /^\.\.?$/.test(segments.at(-1)!);
	return `/${[...kept, ...(isFolder ? [''] : [])].join('/')}`;
}

/** Returns the parts of an address as a browser reads them, or undefined if a browser couldn't. */
export function readAddress(text: string): Address | undefined {
	const [, written, authority, path, query = '', fragment = ''] = PARTS.exec(text.trim()) ?? [];
	const [, user = '', hostname, port = ''] =
		AUTHORITY.exec(authority ?? (written ? '' : PLACEHOLDER_HOST)) ?? [];
	const scheme = written?.toLowerCase() ?? 'http';
	if (path === undefined || hostname === undefined || (!hostname && scheme in OWN_PORTS)) {
		return undefined;
	}
	return {
		scheme,
		user,
		hostname: toAsciiHost(hostname),
		port: port && port !== OWN_PORTS[scheme] ? `:${port}` : '',
		path: scheme === 'blob' ? path : normalizePath(path),
		query,
		fragment,
	};
}

// A phone's `URL` neither normalizes nor encodes, and what is saved must be the same everywhere.

import { safeEncodeURIComponent } from '@veltrane/url';
import { toAsciiHost } from './ascii-host';

/** Stands for the site in an address that names no host. */
export const PLACEHOLDER_HOST = 'site.invalid';

export interface Address {
	/** Without its colon. */
	scheme: string;
	/** With its "@". */
	user: string;
	hostname: string;
	/** With its colon; empty for the scheme's own. */
	port: string;
	path: string;
	/** Both with their first sign. */
	query: string;
	fragment: string;
}

const PARTS = /^(?:([a-z][a-z\d+.-]*):)?(?:\/\/([^/?#]*))?([^?#]*)(\?[^#]+)?\??(#.*)?$/i;
const AUTHORITY = /^(.*@)?(\[[\da-f:.]+\]|[^\s:<>[\]^|%\\]*)(?::(\d*))?$/i;
const OWN_PORTS: Readonly<Record<string, string>> = { http: '80', https: '443' };

/** A path as an address holds it: encoded, and without "." and "..". */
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

/** The parts of an address as a browser reads them; nothing where it couldn't. */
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

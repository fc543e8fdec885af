const RUNS_SCRIPT = /^(?:javascript|vbscript|livescript|data)$/i;

/**
 * Matches data that a browser only shows or plays. An SVG image isn't included: it is a document, and may
 * contain scripts.
 */
const MEDIA_DATA =
	/^(?:image\/(?:a?png|avif|bmp|gif|hei[cf]|jpe?g|tiff|webp)|(?:audio|video)\/[\w.-]+)[;,]/i;

/**
 * Matches an address with a character reference in its scheme. Saved markup keeps such references, so the
 * reference could spell any scheme.
 */
// oxlint-disable-next-line no-control-regex
const HIDES_SCHEME = /^[\s\u0000-\u001f\w+.-]*&[^;]*;/;

/** Whether the address can be followed or loaded without running a script that it contains. */
export function isSafeAddress(address: string): boolean {
	if (address.startsWith('http')) return true;
	if (HIDES_SCHEME.test(address)) return false;
	const colon = address.indexOf(':');
	if (colon < 0) return true;
	// Browsers ignore spaces and control characters in a scheme.
	// oxlint-disable-next-line no-control-regex
	const scheme = address.slice(0, colon).replace(/[\s\u0000-\u001f]/g, '');
	return (
		!RUNS_SCRIPT.test(scheme) ||
		(scheme.toLowerCase() === 'data' && MEDIA_DATA.test(address.slice(colon + 1)))
	);
}

const ADDRESSES = new Set(
	'action background cite code codebase data formaction href longdesc poster src srcset xlink:href'.split(
		' ',
	),
);

/** Whether an element's attribute contains no address that would run a script. */
export function isSafeAttribute(tagName: string, name: string, value: string): boolean {
	if (!ADDRESSES.has(name.toLowerCase())) return true;
	if (name === 'srcset') return value.split(',').every((source) => isSafeAddress(source.trim()));
	// A browser runs no scripts in an `img` element, even if the image is an SVG.
	return (
		isSafeAddress(value) || (tagName.toLowerCase() === 'img' && value.startsWith('data:image/'))
	);
}

const CSS_ESCAPE = /\\(?:([\da-f]{1,6})(?:\r\n|\s)?|([^]))/gi;

/** Returns the CSS with its escape sequences replaced, as browsers read it. */
const withoutEscapes = (css: unknown): string =>
	String(css).replace(CSS_ESCAPE, (_, code?: string, letter?: string) =>
		code ? String.fromCodePoint(Math.min(parseInt(code, 16), 0xffff)) : letter!,
	);

/**
 * Whether the CSS makes a page load a file, which would tell the file's server about the reader. A reference
 * to a part of the page itself doesn't count.
 */
export const loadsFile = (css: unknown): boolean =>
	/(?:url|src|image|image-set)\((?!\s*["']?#)/i.test(withoutEscapes(css));

/**
 * Whether the address is that of a file that only the phone has. The pickers of Android and the library of
 * iOS use schemes of their own instead of a path.
 */
export const isOnPhone = (url: unknown): url is string =>
	typeof url === 'string' && /^(?:file|content|ph):/i.test(url);

/** Whether the text is a scheme with its colon, and not one that runs an address as a script. */
export const isValidProtocol = (protocol?: string): boolean =>
	protocol !== undefined && /^[a-z\-.+]+[0-9]*:$/i.test(protocol) && isSafeAddress(protocol);

export const isValidAuthority = (authority?: string): boolean =>
	authority !== undefined && /^[^\s#?]+$/.test(authority);

export const isValidPath = (path?: string): boolean =>
	path !== undefined && /^[^\s#?]+$/.test(path);

export const isValidQueryString = (queryString?: string): boolean =>
	queryString !== undefined && /^[^\s#?/]+$/.test(queryString);

export const isValidFragment = (fragment?: string): boolean =>
	fragment !== undefined && /^#[^\s#?/]*$/.test(fragment);

const AUTHORITY =
	/^(?:[^\s/?#@]*@)?(?:\[[\da-f:.]+\]|[^\s/?#@:[\]<>"'`{}|\\^%]+)(?::\d{0,5})?(?=[/?#]|$)/i;

/**
 * Schemes whose addresses contain no host. Any other word before a colon is ordinary text, as in "TODO:this".
 */
const NAMES_NO_HOST =
	/^(?:mailto|tel|sms|geo|sips?|skype|facetime|xmpp|news|magnet|urn|data|blob|about)$/i;

/** Whether the whole text is an absolute URL. */
export function isURL(text: string): boolean {
	const match = /^([a-z][a-z\d+.-]*):(\/\/)?(\S+)$/i.exec(text);
	if (!match || !isSafeAddress(text)) {
		return false;
	}
	const [, scheme, slashes, rest] = match;
	if (slashes) {
		return AUTHORITY.test(rest!) || scheme!.toLowerCase() === 'file';
	}
	return NAMES_NO_HOST.test(scheme!);
}

/** Whether the whole text is an e-mail address. */
export const isEmail = (text: string): boolean =>
	/^[a-z\d.!#$%&'*+/=?^_`{|}~-]+@[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?(?:\.[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?)+$/i.test(
		text,
	);

const RUNS_SCRIPT = /^(?:javascript|vbscript|livescript|data)$/i;

/** Data that is only ever shown or played. A drawing is a document, and may hold scripts. */
const MEDIA_DATA =
	/^(?:image\/(?:a?png|avif|bmp|gif|hei[cf]|jpe?g|tiff|webp)|(?:audio|video)\/[\w.-]+)[;,]/i;

/** Saved markup leaves character references as they are, so one of them could spell any scheme. */
// oxlint-disable-next-line no-control-regex
const HIDES_SCHEME = /^[\s\u0000-\u001f\w+.-]*&[^;]*;/;

/** Whether following or loading the address runs nothing that it carries itself. */
export function isSafeAddress(address: string): boolean {
	if (address.startsWith('http')) return true;
	if (HIDES_SCHEME.test(address)) return false;
	const colon = address.indexOf(':');
	if (colon < 0) return true;
	// Browsers pass over blanks and control characters in a scheme.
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

/** Whether an attribute of an element runs nothing by an address that it holds. */
export function isSafeAttribute(tagName: string, name: string, value: string): boolean {
	if (!ADDRESSES.has(name.toLowerCase())) return true;
	if (name === 'srcset') return value.split(',').every((source) => isSafeAddress(source.trim()));
	// Nothing runs in a picture, even if it is a drawing.
	return (
		isSafeAddress(value) || (tagName.toLowerCase() === 'img' && value.startsWith('data:image/'))
	);
}

const CSS_ESCAPE = /\\(?:([\da-f]{1,6})(?:\r\n|\s)?|([^]))/gi;

/** CSS as browsers read it. */
const withoutEscapes = (css: unknown): string =>
	String(css).replace(CSS_ESCAPE, (_, code?: string, letter?: string) =>
		code ? String.fromCodePoint(Math.min(parseInt(code, 16), 0xffff)) : letter!,
	);

/** Whether CSS has a page load a file, whose site then knows of the reader. A part of the page itself is none. */
export const loadsFile = (css: unknown): boolean =>
	/(?:url|src|image|image-set)\((?!\s*["']?#)/i.test(withoutEscapes(css));

/** Whether only the phone has the file at this address. Android's pickers and iOS's library don't name it by its path. */
export const isOnPhone = (url: unknown): url is string =>
	typeof url === 'string' && /^(?:file|content|ph):/i.test(url);

/** A scheme with its colon; none under which an address would run as a script. */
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

/** Any other word before a colon is a word: "TODO:this" leads nowhere. */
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

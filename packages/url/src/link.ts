import { getAuthority, getFragment, getPath, getProtocol, getQueryString } from './parts';
import { prependHTTP } from './text';
import {
	isEmail,
	isSafeAddress,
	isURL,
	isValidAuthority,
	isValidFragment,
	isValidPath,
	isValidProtocol,
	isValidQueryString,
} from './validity';

const isAbsentOr = (isValid: (part: string) => boolean, part: string | undefined): boolean =>
	!part || isValid(part);

/**
 * Whether a text can be the target of a link: an absolute address, a fragment of a page, or a path on the
 * same site.
 */
export function isValidHref(href: string | undefined): boolean {
	const text = href?.trim();
	if (!text || !isSafeAddress(text)) {
		return false;
	}
	if (text.startsWith('#')) {
		return isValidFragment(text);
	}
	if (!/^\S+?:/.test(text)) {
		return true;
	}
	const protocol = getProtocol(text);
	return (
		isValidProtocol(protocol) &&
		(!protocol!.startsWith('http') || /^https?:\/\/[^/\s]/i.test(text)) &&
		isValidAuthority(getAuthority(text)) &&
		isAbsentOr(isValidPath, getPath(text)) &&
		isAbsentOr(isValidQueryString, getQueryString(text)) &&
		isAbsentOr(isValidFragment, getFragment(text))
	);
}

/**
 * Returns an address for the text that a user typed as the target of a link. The address never runs as a
 * script.
 */
export function toHref(text: string): string {
	// The text is trimmed first, or `prependHTTP` would return "http://" for a text that consists of spaces.
	const url = isURL(text) ? text : prependHTTP(text.trim());
	if (isEmail(url)) {
		return `mailto:${url}`;
	}
	const protocol = getProtocol(url);
	const leadsNowhere = !isSafeAddress(url) || (protocol && !isValidProtocol(protocol));
	return leadsNowhere ? `http://${url}` : url;
}

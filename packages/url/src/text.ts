import { isEmail } from './validity';

/** Returns the text that a user typed as a link, with "http://" in front unless it is an address already. */
export function prependHTTP<Text extends string | undefined | null>(text: Text): Text | string {
	if (!text) {
		return text;
	}
	const trimmed = text.trim();
	return /^(?:[a-z]+:|#|\?|\.|\/)/i.test(trimmed) || isEmail(trimmed)
		? trimmed
		: `http://${trimmed}`;
}

/** Like `prependHTTP`, but adds "https://". An address that begins with "http://" stays as it is. */
export function prependHTTPS<Text extends string | undefined | null>(text: Text): Text | string {
	if (!text || text.startsWith('http://')) {
		return text;
	}
	return prependHTTP(text)!.replace(/^http:/, 'https:');
}

const LATIN_ACCENTS = /([a-z\u00C0-\u024F])[\u0300-\u036F]+/gi;
/** Matches symbols with their combining marks, and the marks that turn a letter or a digit into an emoji. */
const SIGNS = /[^\p{L}\p{M}\p{N}_-]\p{M}*|\uFE0F|\u20E3/gu;

/**
 * Returns a title in the form in which it can be part of an address. Only Latin letters lose their accents:
 * in other scripts, such marks are essential to a word.
 */
export function cleanForSlug(text: string | undefined | null): string {
	return (text ?? '')
		.normalize('NFD')
		.replace(LATIN_ACCENTS, '$1')
		.normalize('NFC')
		.replace(/(?:&nbsp;|&ndash;|&mdash;|[\s./])+/g, '-')
		.replace(SIGNS, '')
		.toLowerCase()
		.replace(/-+/g, '-')
		.replace(/(?:^-+)|(?:-+$)/g, '');
}

const IMAGE = /\/([^/?]+)\.(?:[\w]+)(?=\?|$)/;

/**
 * Returns the address in a readable form, without the scheme, "www." and the last slash. If `maxLength` is
 * given, the long address of an image is shortened to it.
 */
export function filterURLForDisplay(url: string, maxLength?: number): string {
	const shown = url
		.replace(/^[a-z\-.+]+[0-9]*:(?:\/\/)?/i, '')
		.replace(/^www\./i, '')
		.replace(/^([^/?#]+)\/$/, '$1');
	if (!maxLength || shown.length <= maxLength || !IMAGE.test(shown)) {
		return shown;
	}
	const file = shown.split('?')[0]!.split('/').at(-1)!;
	if (file.length <= maxLength) {
		return `…${file}`;
	}
	const point = file.lastIndexOf('.');
	const [name, extension] = [file.slice(0, point), file.slice(point)];
	return `${name.slice(0, Math.max(1, maxLength - extension.length - 4))}…${name.slice(-3)}${extension}`;
}

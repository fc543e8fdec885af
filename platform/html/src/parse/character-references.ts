import { decodeHTML, decodeHTMLAttribute } from 'entities/lib/decode.js';

/**
 * The text with its character references replaced, as a text area reads its content: markup
 * stays as it is written.
 */
export function decodeEntities(text: string): string {
	return text.includes('&') ? decodeHTML(text) : text;
}

/** The same for an attribute's value, where an unfinished reference may be part of an address. */
export function decodeAttribute(text: string): string {
	return text.includes('&') ? decodeHTMLAttribute(text) : text;
}

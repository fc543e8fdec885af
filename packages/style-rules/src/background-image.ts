import { getCSSVarFromStyleValue } from './variable';

/**
 * Returns the CSS value for an image, which is given as a string or as a record with a `url`. Returns
 * undefined for a record without a `url`.
 */
export function getBackgroundImageValue(image: unknown): unknown {
	if (typeof image === 'string') return getCSSVarFromStyleValue(image);
	const { url } = image as { url?: unknown };
	return url ? `url( '${encodeAddress(String(url))}' )` : undefined;
}

/** Returns the address with special characters encoded once, even if it was encoded before. */
function encodeAddress(url: string): string {
	// Half of a surrogate pair can't be encoded, and a quote would end the address.
	const decoded = safeDecodeURI(url).replace(/[\ud800-\udfff]/gu, '\ufffd');
	return encodeURI(decoded).replaceAll("'", '%27');
}

function safeDecodeURI(text: string): string {
	try {
		return decodeURI(text);
	} catch {
		return text;
	}
}

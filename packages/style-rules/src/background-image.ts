import { getCSSVarFromStyleValue } from './variable';

/** The image that a text or a record with a `url` names; nothing for a record without one. */
export function getBackgroundImageValue(image: unknown): unknown {
	if (typeof image === 'string') return getCSSVarFromStyleValue(image);
	const { url } = image as { url?: unknown };
	return url ? `url( '${encodeAddress(String(url))}' )` : undefined;
}

/** The address with all that needs it encoded, once: addresses often come encoded already. */
function encodeAddress(url: string): string {
	// Half a character can't be encoded, and a quote would end the address.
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

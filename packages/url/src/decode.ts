const orAsItWas = (decode: (text: string) => string) => (text: string) => {
	try {
		return decode(text);
	} catch {
		return text;
	}
};

/** Returns the decoded URI. A URI with an invalid escape sequence is returned unchanged. */
export const safeDecodeURI = orAsItWas(decodeURI);

/** Returns the decoded component. One with an invalid escape sequence is returned unchanged. */
export const safeDecodeURIComponent = orAsItWas(decodeURIComponent);

/**
 * Returns the encoded component. Half of a surrogate pair, which can't be encoded, becomes the replacement
 * character U+FFFD.
 */
export const safeEncodeURIComponent = (value: string | number | boolean): string =>
	encodeURIComponent(String(value).replace(/[\ud800-\udfff]/gu, '\ufffd'));

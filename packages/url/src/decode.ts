const orAsItWas = (decode: (text: string) => string) => (text: string) => {
	try {
		return decode(text);
	} catch {
		return text;
	}
};

/** The decoded URI; one with a malformed escape as it was. */
export const safeDecodeURI = orAsItWas(decodeURI);

/** The decoded component; one with a malformed escape as it was. */
export const safeDecodeURIComponent = orAsItWas(decodeURIComponent);

/** The component encoded; half of a character, which no address can hold, becomes the sign for a lost one. */
export const safeEncodeURIComponent = (value: string | number | boolean): string =>
	encodeURIComponent(String(value).replace(/[\ud800-\udfff]/gu, '\ufffd'));

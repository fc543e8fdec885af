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

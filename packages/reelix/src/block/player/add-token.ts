const SOURCE = /src=(["'])([^]*?)\1/i;

/**
 * Adds the playback token to the address of the markup's frame. Returns the markup unchanged if there is no
 * token or no address.
 */
export function addTokenToIframeSource(html: string, token: string | null | undefined): string {
	return html.replace(SOURCE, (attribute, _quote, address: string) => {
		if (!address || !token) {
			return attribute;
		}
		const separator = address.includes('?') ? '&amp;' : '?';
		const value = `${address}${separator}metadata_token=${encodeURIComponent(token)}`;
		return `src='${value.replaceAll("'", '%27')}'`;
	});
}

const SOURCE = /src=(["'])([^]*?)\1/i;

/** The markup with the playback token in the address of its frame; the same markup without either. */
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

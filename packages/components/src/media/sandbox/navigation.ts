const getOrigin = (address: string) => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase();

/** Addresses of what a page makes itself. */
const OWN_CONTENT = /^(about|blob|data):/i;

interface Request {
	url: string;
	/** Not every phone tells; those that don't ask about whole pages and about addresses of other kinds. */
	isTopFrame?: boolean;
}

/** What becomes of a page's wish to go to another address: it is loaded, opened outside, or neither. */
export function decideNavigation(
	{ url, isTopFrame }: Request,
	providerUrl: string,
): 'load' | 'open' | 'ignore' {
	const origin = getOrigin(url);
	if (isTopFrame === false) {
		return origin || OWN_CONTENT.test(url) ? 'load' : 'ignore';
	}
	if (origin ? origin === getOrigin(providerUrl) : OWN_CONTENT.test(url)) {
		return 'load';
	}
	return 'open';
}

const getOrigin = (address: string) => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase();

/** Addresses of content that a page creates by itself. */
const OWN_CONTENT = /^(about|blob|data):/i;

interface Request {
	url: string;
	/**
	 * Whether the page itself wants to navigate, and not a frame inside it. Some phones don't tell; those
	 * only ask about whole pages, and about addresses that aren't on the web.
	 */
	isTopFrame?: boolean;
}

/**
 * Decides what happens when a page wants to navigate to another address: the view loads it, the phone opens
 * it outside the editor, or nothing happens.
 */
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

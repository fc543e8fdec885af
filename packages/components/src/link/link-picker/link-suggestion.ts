import { getProtocol, prependHTTP } from '@veltrane/url';

import type { LinkSuggestion } from '../../controls/choice-cells';

/** The link that the user has picked. */
export interface PickedLink {
	title?: string;
	url: string;
}

function getType(text: string): string {
	const protocol = getProtocol(text)?.toLowerCase() ?? '';
	if (text.startsWith('#')) {
		return 'internal';
	}
	if (protocol.includes('tel')) {
		return 'tel';
	}
	return protocol.includes('mailto') ? 'mailto' : 'URL';
}

/** Returns the suggestion for the typed text itself, which can always be picked. */
export function createDirectEntry(text: string): LinkSuggestion {
	const type = getType(text);
	return {
		isDirectEntry: true,
		title: text,
		// Blanks around an address don't belong to it.
		url: type === 'URL' ? prependHTTP(text.trim()) : text,
		type,
	};
}

/** Matches an address, but not the words by which the user looks for a post, such as "v1.2" or "and/or". */
const ADDRESS = /^\s*(?:[a-z]+:\S|[/#]\S|\S+\.[a-z\u00a1-\uffff]{2})\S*\s*$/i;

/** Returns the address that was typed, or an empty text if the user may be looking for a post by these words. */
export const getTypedAddress = (text: string): string =>
	ADDRESS.test(text) ? createDirectEntry(text).url : '';

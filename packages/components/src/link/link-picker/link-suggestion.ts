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

import { getProtocol, prependHTTP } from '@veltrane/url';

import type { LinkSuggestion } from '../../controls/choice-cells';

/** What the picker gives to its owner. */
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

/** The row for what was typed, which can always be picked. */
export function createDirectEntry(text: string): LinkSuggestion {
	const type = getType(text);
	return {
		isDirectEntry: true,
		title: text,
		// Blanks are no address.
		url: type === 'URL' ? prependHTTP(text.trim()) : text,
		type,
	};
}

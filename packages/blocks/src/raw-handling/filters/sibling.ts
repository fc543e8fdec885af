import { type HtmlNode, isPhrasingContent } from '@veltrane/html';

/** What stands beside the node in the same line of text, also outside of the formats around it. */
export function getSibling(node: HtmlNode, which: 'previous' | 'next'): HtmlNode | undefined {
	let current: HtmlNode | null = node;
	while (current) {
		const sibling = current[`${which}Sibling`];
		if (sibling && isPhrasingContent(sibling)) {
			return sibling;
		}
		current =
			current.parentNode && isPhrasingContent(current.parentNode) ? current.parentNode : null;
	}
	return undefined;
}

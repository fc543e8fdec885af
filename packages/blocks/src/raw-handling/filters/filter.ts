import { type ContentSchema, type HtmlElement, type HtmlNode, createBody } from '@veltrane/html';

/**
 * Repairs one habit of a source of foreign HTML. It changes the node or what stands around it, anywhere
 * below `root`, or does nothing.
 */
export type NodeFilter = (node: HtmlNode, root: HtmlElement, schema?: ContentSchema) => void;

function filterNodes(
	nodes: readonly HtmlNode[],
	filters: readonly NodeFilter[],
	root: HtmlElement,
	schema?: ContentSchema,
): void {
	// The way down is kept here and not on the engine's stack: foreign HTML can be nested to any depth.
	const waiting: { node: HtmlNode; isReady: boolean }[] = [];
	const queue = (list: readonly HtmlNode[]) => {
		for (let index = list.length - 1; index >= 0; index--) {
			waiting.push({ node: list[index]!, isReady: false });
		}
	};
	queue(nodes);
	for (let next = waiting.pop(); next; next = waiting.pop()) {
		const { node, isReady } = next;
		if (!isReady) {
			waiting.push({ node, isReady: true });
			queue((node as HtmlElement).childNodes ?? []);
			continue;
		}
		for (const filter of filters) {
			// An earlier one may have taken the node out.
			if (node.parentNode) {
				filter(node, root, schema);
			}
		}
	}
}

/** The HTML after all filters have seen every node, those inside an element before it. */
export function deepFilterHTML(
	html: string,
	filters: readonly NodeFilter[] = [],
	schema?: ContentSchema,
): string {
	const body = createBody(html);
	filterNodes(body.childNodes, filters, body, schema);
	return body.innerHTML;
}

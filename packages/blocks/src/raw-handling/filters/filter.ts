import { type ContentSchema, type HtmlElement, type HtmlNode, createBody } from '@veltrane/html';

/**
 * Repairs one habit of a source of foreign HTML. It changes the node or what stands around it, anywhere
 * below `root`, or does nothing.
 */
export interface NodeFilter {
	(node: HtmlNode, root: HtmlElement, schema?: ContentSchema): void;
	/** Those that it is shown, in lower case; all nodes without. */
	nodeNames?: readonly string[];
}

/** A filter for the nodes of these names alone: most nodes concern few filters, and every call counts. */
export const forNodes = <Node extends HtmlNode = HtmlElement>(
	names: string,
	filter: (node: Node, root: HtmlElement, schema?: ContentSchema) => void,
): NodeFilter => Object.assign(filter as NodeFilter, { nodeNames: names.split(' ') });

/** Shows every node below `root` to the filters, those inside an element before it. */
export function deepFilterNodes(
	root: HtmlElement,
	filters: readonly NodeFilter[],
	schema?: ContentSchema,
): void {
	const byName = new Map<string, readonly NodeFilter[]>();
	const filtersFor = (nodeName: string) => {
		const name = nodeName.toLowerCase();
		const own = filters.filter(({ nodeNames }) => nodeNames?.includes(name) ?? true);
		byName.set(nodeName, own);
		return own;
	};
	// Listed beforehand: what filters add is not looked at, and what they move is looked at once.
	const nodes = listInnermostFirst(root);
	for (let index = 0; index < nodes.length; index++) {
		const node = nodes[index]!;
		const { nodeName } = node;
		const own = byName.get(nodeName) ?? filtersFor(nodeName);
		// An earlier filter may have taken the node out.
		for (let at = 0; at < own.length && node.parentNode; at++) own[at]!(node, root, schema);
	}
}

function listInnermostFirst(root: HtmlElement): HtmlNode[] {
	const nodes: HtmlNode[] = [];
	let node: HtmlNode | null = root.firstChild;
	while (node) {
		while (node.nodeType === 1 && (node as HtmlElement).firstChild) {
			node = (node as HtmlElement).firstChild!;
		}
		nodes.push(node);
		while (!node.nextSibling) {
			node = node.parentNode!;
			if (node === root) return nodes;
			nodes.push(node);
		}
		node = node.nextSibling;
	}
	return nodes;
}

/** The same for HTML. */
export function deepFilterHTML(
	html: string,
	filters: readonly NodeFilter[] = [],
	schema?: ContentSchema,
): string {
	const body = createBody(html);
	deepFilterNodes(body, filters, schema);
	return body.innerHTML;
}

/** The filter for nodes that are about to become blocks; inside any other element, markup stays as it is. */
export function whereBlocksStand(filter: NodeFilter): NodeFilter {
	const limited: NodeFilter = (node, root, schema) => {
		let around = node.parentNode;
		if (around?.nodeName === 'P') around = around.parentNode;
		while (around?.nodeName === 'BLOCKQUOTE') around = around.parentNode;
		if (around === root) filter(node, root, schema);
	};
	return Object.assign(limited, { nodeNames: filter.nodeNames });
}

/** How many elements of a kind the node stands in. */
export function countAround(node: HtmlNode, isOfKind: (element: HtmlElement) => boolean): number {
	let count = 0;
	for (let around = node.parentNode; around; around = around.parentNode) {
		if (isOfKind(around)) count++;
	}
	return count;
}

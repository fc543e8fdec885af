import {
	type ContentSchema,
	type HtmlElement,
	type HtmlNode,
	createBody,
	isText,
} from '@veltrane/html';

/**
 * Repairs one peculiarity of foreign HTML, such as the way in which word processors write lists. A filter may
 * change the node or anything around it below `root`, or do nothing.
 */
export interface NodeFilter {
	(node: HtmlNode, root: HtmlElement, schema?: ContentSchema): void;
	/** The lower-case names of the nodes that are passed to the filter. If undefined, all nodes are. */
	nodeNames?: readonly string[];
}

/** Limits a filter to nodes with these names. Most nodes concern only few filters, and every call takes time. */
export const forNodes = <Node extends HtmlNode = HtmlElement>(
	names: string,
	filter: (node: Node, root: HtmlElement, schema?: ContentSchema) => void,
): NodeFilter => Object.assign(filter as NodeFilter, { nodeNames: names.split(' ') });

/** Calls the filters for every node below `root`. The nodes inside an element come before the element. */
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
	// The nodes are listed beforehand. So nodes that filters add aren't visited, and nodes that they move are
	// visited once.
	const nodes = listInnermostFirst(root);
	for (let index = 0; index < nodes.length; index++) {
		const node = nodes[index]!;
		const { nodeName } = node;
		const own = byName.get(nodeName) ?? filtersFor(nodeName);
		// An earlier filter may have removed the node.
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

/** Applies the filters to HTML, in the same way as `deepFilterNodes`. */
export function deepFilterHTML(
	html: string,
	filters: readonly NodeFilter[] = [],
	schema?: ContentSchema,
): string {
	const body = createBody(html);
	deepFilterNodes(body, filters, schema);
	return body.innerHTML;
}

/**
 * Whether a node is about to become a block, or a part of one: those at the top level are, also in a paragraph
 * or in quotes. Inside any other element of stored HTML, markup stays as it is.
 */
export function becomesBlock(node: HtmlNode, root: HtmlElement): boolean {
	let around = node.parentNode;
	if (around?.nodeName === 'P') around = around.parentNode;
	while (around?.nodeName === 'BLOCKQUOTE') around = around.parentNode;
	return around === root;
}

/** Limits a filter to nodes that are about to become blocks. */
export function whereBlocksStand(filter: NodeFilter): NodeFilter {
	const limited: NodeFilter = (node, root, schema) => {
		if (becomesBlock(node, root)) filter(node, root, schema);
	};
	return Object.assign(limited, { nodeNames: filter.nodeNames });
}

/** Returns how many elements of a kind the node is in. */
export function countAround(node: HtmlNode, isOfKind: (element: HtmlElement) => boolean): number {
	let count = 0;
	for (let around = node.parentNode; around; around = around.parentNode) {
		if (isOfKind(around)) count++;
	}
	return count;
}

/**
 * Whether an element contains nothing but white space that a page doesn't show. A non-breaking space makes an
 * empty line.
 */
export function hasNoContent({ firstChild }: HtmlElement): boolean {
	// A list of all children would take long in a paragraph with thousands of them.
	let node = firstChild;
	while (node && isText(node) && /^[ \t\r\n]*$/.test(node.data)) node = node.nextSibling;
	return !node;
}

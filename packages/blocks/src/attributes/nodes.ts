import { deprecated } from '@veltrane/deprecated';
import type { HtmlElement } from '@veltrane/html';
import { renderToHTML } from '@veltrane/markup';
import type { ReactNode } from 'react';

/** An element as the earliest block types kept it in their attributes. */
export interface NodeDescription {
	type: string;
	props: Record<string, unknown> & { children: BlockNode[] };
}

export type BlockNode = string | NodeDescription;

/**
 * The properties of a DOM node that are read here. Nodes of a browser and of `@veltrane/html` both have them.
 */
interface DocumentNode {
	readonly nodeType: number;
	readonly nodeName: string;
	readonly nodeValue: string | null;
	readonly childNodes?: ArrayLike<DocumentNode>;
	readonly attributes?: ArrayLike<{ readonly name: string; readonly value: string }>;
}

const TEXT = 3;
const ELEMENT = 1;

function report(name: string, alternative?: string): void {
	deprecated(`vt.blocks.${name}`, {
		since: '6.1',
		version: '6.3',
		alternative,
		link: '/block-editor/developers/attributes-and-editable-fields/',
	});
}

function nodeFromDOM(source: DocumentNode): BlockNode {
	report('node.fromDOM', 'vt.richText.create');
	if (source.nodeType === TEXT) return source.nodeValue ?? '';
	if (source.nodeType !== ELEMENT) {
		throw new TypeError('A block node can only be created from a node of type text or element.');
	}
	const attributes = Array.from(source.attributes ?? [], ({ name, value }) => [name, value]);
	return {
		type: source.nodeName.toLowerCase(),
		props: {
			...Object.fromEntries(attributes),
			children: childrenFromDOM(source.childNodes ?? []),
		},
	};
}

function childrenFromDOM(nodes: ArrayLike<DocumentNode>): BlockNode[] {
	report('children.fromDOM', 'vt.richText.create');
	const read: BlockNode[] = [];
	for (let index = 0; index < nodes.length; index++) {
		try {
			read.push(nodeFromDOM(nodes[index]!));
		} catch {
			// Comments and other special nodes are left out.
		}
	}
	return read;
}

function childrenToHTML(nodes: readonly BlockNode[]): string {
	report('children.toHTML', 'vt.richText.toHTMLString');
	return renderToHTML(nodes as ReactNode);
}

/** Converts single nodes from and to the form of the earliest block types. Superseded by rich text. */
export const node = {
	fromDOM: nodeFromDOM,

	toHTML(description: BlockNode): string {
		report('node.toHTML', 'vt.richText.toHTMLString');
		return childrenToHTML([description]);
	},

	/** Returns a function that reads the element that the selector finds, or null if there is none. */
	matcher(selector?: string) {
		report('node.matcher', 'html source');
		return (element: HtmlElement): BlockNode | null => {
			try {
				return nodeFromDOM((selector ? element.querySelector(selector) : element)!);
			} catch {
				return null;
			}
		};
	},

	isNodeOfType(description: NodeDescription | null | undefined, type: string): boolean {
		report('node.isNodeOfType');
		return Boolean(description) && description!.type === type;
	},
};

/** Converts lists of nodes from and to the form of the earliest block types. */
export const children = {
	fromDOM: childrenFromDOM,
	toHTML: childrenToHTML,

	getChildrenArray<T>(nodes: T): T {
		report('children.getChildrenArray');
		return nodes;
	},

	/** Joins nodes and lists of nodes into one list, and adjacent texts into one text. */
	concat(...parts: (BlockNode | readonly BlockNode[])[]): BlockNode[] {
		report('children.concat', 'vt.richText.concat');
		const joined: BlockNode[] = [];
		for (const part of parts.flat() as BlockNode[]) {
			const last = joined[joined.length - 1];
			if (typeof part === 'string' && typeof last === 'string') {
				joined[joined.length - 1] = last + part;
			} else {
				joined.push(part);
			}
		}
		return joined;
	},

	/** Returns a function that reads the child nodes of the element that the selector finds. */
	matcher(selector?: string) {
		report('children.matcher', 'html source');
		return (element: HtmlElement): BlockNode[] => {
			const found = selector ? element.querySelector(selector) : element;
			return found ? childrenFromDOM(found.childNodes) : [];
		};
	},
};

import {
	type ContentSchema,
	type HtmlElement,
	type HtmlNode,
	createElement,
	isElement,
	isTextContent,
} from '@veltrane/html';
import type { NodeFilter } from './filter';

const ALIGNED = ['alignright', 'alignleft', 'aligncenter'];

function admits(children: ContentSchema | '*' | undefined, name: string): boolean {
	return typeof children === 'object' && Object.hasOwn(children, name);
}

/** The picture with the link around it, if there is one that holds nothing else. */
function withLink(element: HtmlElement, schema: ContentSchema): HtmlElement {
	const figure = schema.figure?.children;
	const link = typeof figure === 'object' ? figure.a : undefined;
	const parent = element.parentNode;
	return admits(link?.children, element.localName) &&
		parent?.nodeName === 'A' &&
		parent.childNodes.length === 1
		? parent
		: element;
}

/** Media that a figure may hold get one, unless they stand in the middle of a text. */
export const wrapInFigures: NodeFilter = (node: HtmlNode, root, schema) => {
	if (
		!isElement(node) ||
		!schema ||
		node.localName === 'figcaption' ||
		isTextContent(node) ||
		!admits(schema.figure?.children, node.localName)
	) {
		return;
	}
	const element = withLink(node, schema);
	const container = element.closest('p,div');
	const isAlone = container
		? ALIGNED.some((name) => node.classList.contains(name)) || !container.textContent.trim()
		: element.parentNode === root;
	if (isAlone) {
		const figure = createElement('figure');
		(container ?? element).before(figure);
		figure.appendChild(element);
	}
};

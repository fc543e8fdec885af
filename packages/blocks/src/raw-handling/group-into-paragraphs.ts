import {
	type HtmlElement,
	type HtmlNode,
	createBody,
	createElement,
	isElement,
	isEmpty,
	isPhrasingContent,
	isText,
} from '@veltrane/html';

export interface GroupingOptions {
	/** Keeps paragraphs that hold nothing. */
	raw?: boolean;
}

const isBreak = (node: HtmlNode | null): boolean => node?.nodeName === 'BR';

/**
 * Gathers the loose text and inline elements of an element into paragraphs; two line breaks in a row
 * begin a new one.
 */
export function groupChildren(source: HtmlElement, { raw = false }: GroupingOptions = {}): void {
	const target = createBody();

	function lastParagraph(): HtmlElement | undefined {
		const last = target.lastChild;
		return isElement(last) && last.nodeName === 'P' ? last : undefined;
	}

	const openParagraph = () => lastParagraph() ?? target.appendChild(createElement('p'));

	for (let node = source.firstChild; node; node = source.firstChild) {
		if (isText(node)) {
			// A blank between two inline elements keeps their words apart.
			const isGlue =
				isEmpty(node) &&
				Boolean(lastParagraph()?.firstChild) &&
				node.nextSibling !== null &&
				isPhrasingContent(node.nextSibling) &&
				!isBreak(node.nextSibling);
			if (isEmpty(node) && !isGlue) {
				node.remove();
			} else {
				openParagraph().appendChild(node);
			}
		} else if (!isElement(node)) {
			node.remove();
		} else if (isBreak(node)) {
			if (isBreak(node.nextSibling)) {
				target.appendChild(createElement('p'));
				node.nextSibling!.remove();
			}
			const paragraph = lastParagraph();
			if (paragraph?.firstChild) {
				paragraph.appendChild(node);
			} else {
				node.remove();
			}
		} else if (node.nodeName === 'P') {
			if (isEmpty(node) && !raw) {
				node.remove();
			} else {
				target.appendChild(node);
			}
		} else if (isPhrasingContent(node)) {
			openParagraph().appendChild(node);
		} else {
			target.appendChild(node);
		}
	}
	source.append(...target.childNodes);
}

/** The same for HTML. */
export function groupIntoParagraphs(html: string, options?: GroupingOptions): string {
	const body = createBody(html);
	groupChildren(body, options);
	return body.innerHTML;
}

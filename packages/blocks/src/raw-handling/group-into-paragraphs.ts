import {
	type HtmlElement,
	type HtmlNode,
	createBody,
	createElement,
	isBlock,
	isElement,
	isEmpty,
	isPhrasingContent,
	isText,
} from '@veltrane/html';

export interface GroupingOptions {
	/** Keeps empty paragraphs. */
	raw?: boolean;
}

const isBreak = (node: HtmlNode | null): boolean => node?.nodeName === 'BR';

/** Elements that aren't blocks to a browser, but can't be part of a sentence either. */
const APART = new Set(['IFRAME', 'NOSCRIPT', 'SCRIPT', 'STYLE', 'TEMPLATE', 'VT-BLOCK']);

/** Whether an element can't stand in a paragraph, because of what it is or of what it contains. */
export function needsOwnLines(element: HtmlElement): boolean {
	if (isBlock(element) || APART.has(element.nodeName)) return true;
	for (let child = element.firstElementChild; child; child = child.nextElementSibling) {
		if (needsOwnLines(child)) return true;
	}
	return false;
}

/** Whether text follows the node in the same line, or the node itself contains text and a line break follows. */
function beginsSentence(node: HtmlNode): boolean {
	let next = node.nextSibling;
	while (isText(next) && isEmpty(next)) next = next.nextSibling;
	if (next === null || (isElement(next) && needsOwnLines(next))) return false;
	return !isEmpty(isBreak(next) ? node : next);
}

/**
 * Groups the loose text and inline elements in an element into paragraphs. Two line breaks in a row begin a
 * new paragraph. Unknown elements belong to the sentence that they stand in, if there is one.
 */
export function groupChildren(parent: HtmlElement, { raw = false }: GroupingOptions = {}): void {
	/** The paragraph to which loose text is added. */
	let open: HtmlElement | undefined;
	const gather = (node: HtmlNode) => {
		open ??= parent.insertBefore(createElement('p'), node);
		open.appendChild(node);
	};

	let next: HtmlNode | null;
	for (let node = parent.firstChild; node; node = next) {
		next = node.nextSibling;
		if (isText(node)) {
			// White space between two inline elements separates their words, so it is kept.
			const isGlue = open && next && !isBlock(next) && !isBreak(next);
			if (isGlue || !isEmpty(node)) gather(node);
			else node.remove();
		} else if (!isElement(node)) {
			node.remove();
		} else if (isBreak(node)) {
			if (isBreak(next)) {
				const second = next!;
				next = second.nextSibling;
				second.remove();
				open = undefined;
			}
			if (open) gather(node);
			else node.remove();
		} else if (needsOwnLines(node) || !(open || isPhrasingContent(node) || beginsSentence(node))) {
			if (!raw && node.nodeName === 'P' && isEmpty(node)) node.remove();
			open = undefined;
		} else {
			gather(node);
		}
	}
}

/** Groups the loose text of HTML into paragraphs, in the same way as `groupChildren`. */
export function groupIntoParagraphs(html: string, options?: GroupingOptions): string {
	const body = createBody(html);
	groupChildren(body, options);
	return body.innerHTML;
}

import { type HtmlElement, createBody, isBlock, isElement, isText } from '@veltrane/html';

const UNSEEN = new Set(['iframe', 'script', 'style', 'template', 'title']);

/** Elements that separate words, although they are within a line of text. */
const APART = new Set(['audio', 'br', 'button', 'img', 'input', 'video']);

/**
 * Returns the text that a reader sees in some HTML. Wherever an element separates two words, the text has a
 * line break.
 */
export function getVisibleText(html: string): string {
	const pieces: string[] = [];
	const read = (parent: HtmlElement) => {
		for (let node = parent.firstChild; node; node = node.nextSibling) {
			if (isText(node)) {
				pieces.push(node.data);
			} else if (isElement(node) && !UNSEEN.has(node.localName)) {
				const edge = isBlock(node) || APART.has(node.localName) ? '\n' : '';
				pieces.push(edge);
				read(node);
				pieces.push(edge);
			}
		}
	};
	read(createBody(html));
	return pieces.join('');
}

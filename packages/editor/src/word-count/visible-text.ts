import { type HtmlElement, createBody, isBlock, isElement, isText } from '@veltrane/html';

const UNSEEN = new Set(['iframe', 'script', 'style', 'template', 'title']);

/** What parts words although it stands in their line. */
const APART = new Set(['audio', 'br', 'button', 'img', 'input', 'video']);

/** The text that a reader sees of some HTML, with a line break wherever an element parts two words. */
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

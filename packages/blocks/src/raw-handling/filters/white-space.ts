import { type HtmlNode, isBlock, isText } from '@veltrane/html';
import { forNodes } from './filter';

const isInLine = (node: HtmlNode): boolean => !isBlock(node) && node.nodeName !== 'VT-BLOCK';

/**
 * Returns the previous or the next node in the same line of text, even if it is outside of the formats around
 * the given node.
 */
function getSibling(node: HtmlNode, which: 'previous' | 'next'): HtmlNode | undefined {
	for (let current = node; ; current = current.parentNode) {
		const sibling = which === 'next' ? current.nextSibling : current.previousSibling;
		if (sibling) return isInLine(sibling) ? sibling : undefined;
		if (!current.parentNode || isBlock(current.parentNode)) return undefined;
	}
}

function isPreformatted(node: HtmlNode): boolean {
	let around = node.parentNode;
	while (around && around.tag.name !== 'pre') around = around.parentNode;
	return around !== null;
}

const hasRuns = (text: string): boolean =>
	text.includes('\n') || text.includes('  ') || text.includes('\t') || text.includes('\r');

/**
 * Reduces white space to what a browser shows: a run of it becomes one space, and there is none at the ends
 * of a line.
 */
export const collapseWhitespace = forNodes<HtmlNode>('#text', (node) => {
	if (!isText(node) || isPreformatted(node)) {
		return;
	}
	let text = hasRuns(node.data) ? node.data.replace(/[ \r\n\t]{2,}|[\r\n\t]/g, ' ') : node.data;
	if (text[0] === ' ') {
		const previous = getSibling(node, 'previous');
		if (!previous || previous.nodeName === 'BR' || previous.textContent.endsWith(' ')) {
			text = text.slice(1);
		}
	}
	if (text[text.length - 1] === ' ') {
		const next = getSibling(node, 'next');
		if (!next || next.nodeName === 'BR' || (isText(next) && /^[ \r\n\t]/.test(next.data))) {
			text = text.slice(0, -1);
		}
	}
	if (text) {
		node.data = text;
	} else {
		node.remove();
	}
});

/**
 * Adds spaces around the controls of a form. A page shows these apart from each other, but as text their
 * words would run together.
 */
export const spaceOutControls = forNodes('button input label textarea', (control) => {
	// A control without words, such as an icon, needs no space before it, as a comma may follow.
	const hasWords = control.textContent.trim() !== '';
	if (hasWords && /[^\s([]$/.test(getSibling(control, 'previous')?.textContent ?? ''))
		control.before(' ');
	if (/^[^\s.,;:!?)\]]/.test(getSibling(control, 'next')?.textContent ?? '')) control.after(' ');
});

export const dropTrailingBreak = forNodes('br', (node) => {
	if (!getSibling(node, 'next')) {
		node.remove();
	}
});

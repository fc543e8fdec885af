import { vi } from 'vitest';
import { userEvent } from 'vitest/browser';

/**
 * Waits until a text is shown and taps directly after it. If the text can be edited, this puts the caret
 * there.
 */
export async function tapAfter(text: string, root: Node = document.body): Promise<void> {
	const { node, end } = await vi.waitFor(() => find(text, root), { timeout: 5000 });
	const range = document.createRange();
	range.setStart(node, end - 1);
	range.setEnd(node, end);
	const letter = range.getBoundingClientRect();
	const element = node.parentElement!;
	const box = element.getBoundingClientRect();
	await userEvent.click(element, {
		position: { x: letter.right - 1 - box.left, y: letter.top + letter.height / 2 - box.top },
	});
}

function find(text: string, root: Node): { node: Text; end: number } {
	const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
	while (walker.nextNode()) {
		const node = walker.currentNode as Text;
		const start = node.data.indexOf(text);
		if (start >= 0) return { node, end: start + text.length };
	}
	throw new Error(`The page doesn't show “${text}”.`);
}

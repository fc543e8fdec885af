import { userEvent } from 'vitest/browser';

/** Taps right behind a text, which puts the caret there when it can be edited. */
export async function tapAfter(text: string, root: Node = document.body): Promise<void> {
	const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
	while (walker.nextNode()) {
		const node = walker.currentNode as Text;
		const start = node.data.indexOf(text);
		if (start < 0) continue;
		const range = document.createRange();
		range.setStart(node, start + text.length - 1);
		range.setEnd(node, start + text.length);
		const letter = range.getBoundingClientRect();
		const element = node.parentElement!;
		const box = element.getBoundingClientRect();
		await userEvent.click(element, {
			position: { x: letter.right - 1 - box.left, y: letter.top + letter.height / 2 - box.top },
		});
		return;
	}
	throw new Error(`The page doesn't show “${text}”.`);
}

import { cdp } from 'vitest/browser';

/** The part of the browser's DevTools protocol that this module uses. */
interface Protocol {
	send(method: string, parameters: object): Promise<unknown>;
}

const protocol = () => cdp() as Protocol;

/**
 * Composes characters like an input method. Each step replaces the previous one, and the last one stays in
 * the text. A function among the steps is called between them.
 */
export async function compose(...steps: (string | (() => unknown))[]): Promise<void> {
	let text = '';
	for (const step of steps) {
		if (typeof step === 'function') {
			await step();
			continue;
		}
		text = step;
		const end = text.length;
		await protocol().send('Input.imeSetComposition', {
			text,
			selectionStart: end,
			selectionEnd: end,
		});
	}
	await protocol().send('Input.insertText', { text });
}

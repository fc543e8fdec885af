import { cdp } from 'vitest/browser';

/** What of the browser's own protocol the tests use. */
interface Protocol {
	send(method: string, parameters: object): Promise<unknown>;
}

const protocol = () => cdp() as Protocol;

/**
 * Composes characters as an input method does: each step replaces the one before, and the last
 * stays in the text.
 */
export async function compose(...steps: string[]): Promise<void> {
	for (const text of steps) {
		const end = text.length;
		await protocol().send('Input.imeSetComposition', {
			text,
			selectionStart: end,
			selectionEnd: end,
		});
	}
	await protocol().send('Input.insertText', { text: steps.at(-1) ?? '' });
}

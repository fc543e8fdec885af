import { cdp } from 'vitest/browser';

/** The part of the browser's DevTools protocol that this module uses. */
interface Protocol {
	send(method: string, parameters: object): Promise<unknown>;
}

const protocol = () => cdp() as Protocol;

/**
 * Composes characters like an input method. Each step replaces the previous one, and the last one stays in
 * the text.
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

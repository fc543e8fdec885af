import { type Comparison, compare } from '@veltrane/bench';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { openEditor, paragraph } from '../src/post-content/testing';

/**
 * Opens a post with `length` paragraphs. Returns a function that changes the text of the one in the middle,
 * as a typed letter does.
 */
function typeInto(length: number): () => void {
	const { open, type } = openEditor();
	open('Title', Array.from({ length }, (_, index) => paragraph(`Paragraph ${index}`)).join('\n\n'));
	let typed = 0;
	return () => type(length >> 1, `Typed ${typed++}`);
}

export function benchKeyStroke(): Comparison[] {
	registerTestBlocks();
	return [
		compare({
			label: 'a letter on its way into the record: 5,000 blocks / 50 blocks',
			ours: typeInto(5000),
			yardstick: typeInto(50),
			limit: 2,
		}),
	];
}

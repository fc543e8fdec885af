import type { Block } from '@veltrane/blocks';
import {
	type RichTextValue,
	create,
	getTextContent,
	insert,
	isEmpty,
	toHTMLString,
} from '@veltrane/rich-text';

const TEXT_BLOCKS = ['core/heading', 'core/paragraph'];

/** Returns the plain text of some HTML as a single line, as a title has neither formats nor line breaks. */
const toTitle = (html: string): RichTextValue =>
	create({ text: getTextContent(create({ html })).replace(/\s*\n\s*/g, ' ') });

/**
 * Inserts pasted content. Text replaces the selection in the title, and blocks are inserted into the post. If
 * the title is empty and the first block is a text, that text becomes the title.
 */
export function insertContentWithTitle(
	title: string | undefined,
	content: string | readonly Block[],
	onUpdateTitle: (title: string) => void,
	onInsertBlocks: (blocks: readonly Block[]) => void,
	value: RichTextValue = create({ text: '' }),
): void {
	if (typeof content === 'string') {
		if (content) {
			onUpdateTitle(toHTMLString({ value: insert(value, toTitle(content)) }));
		}
		return;
	}
	const [first, ...others] = content;
	if (!first) {
		return;
	}
	const text = TEXT_BLOCKS.includes(first.name) && toTitle(String(first.attributes.content));
	// A paragraph may have only a picture, which can't be in a title.
	if (title || !text || isEmpty(text)) {
		onInsertBlocks(content);
		return;
	}
	if (others.length > 0) {
		onInsertBlocks(others);
	}
	onUpdateTitle(toHTMLString({ value: text }));
}

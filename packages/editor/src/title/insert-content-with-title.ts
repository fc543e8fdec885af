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

/** What of a text a title can take: its words, on one line. */
const toTitle = (html: string): RichTextValue =>
	create({ text: getTextContent(create({ html })).replace(/\s*\n\s*/g, ' ') });

/**
 * Puts content that came in one piece where it belongs: a text into the title, at its selection, and blocks
 * into the post. The first text among the blocks becomes the title when there is none yet.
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
	// A paragraph may hold a picture alone, which no title can take.
	if (title || !text || isEmpty(text)) {
		onInsertBlocks(content);
		return;
	}
	if (others.length > 0) {
		onInsertBlocks(others);
	}
	onUpdateTitle(toHTMLString({ value: text }));
}

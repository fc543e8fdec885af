import type { Block, BlockType } from '@veltrane/blocks';
import { RichTextData, type RichTextValue, insert, remove } from '@veltrane/rich-text';
import type { Attributes } from '../state/block-tree';
import type { SelectionEdge } from '../state/types';
import { changeText } from '../text-attributes';

/**
 * A control character that nobody types. It marks the caret in a text while block types join their
 * attributes in ways that only they know.
 */
export const START_OF_SELECTED_AREA = '\u0086';

/** The attribute that holds a block type's text. */
export function findRichTextAttributeKey(blockType: BlockType | undefined): string | undefined {
	const attributes = Object.entries(blockType?.attributes ?? {});
	return attributes.find(([, { source }]) => source === 'rich-text' || source === 'html')?.[0];
}

/** The attribute in which the caret's mark stands. */
export function retrieveSelectedAttribute(attributes?: Attributes): string | undefined {
	return Object.keys(attributes ?? {}).find((key) => {
		const value = attributes![key];
		return (
			(typeof value === 'string' || value instanceof RichTextData) &&
			value.toString().includes(START_OF_SELECTED_AREA)
		);
	});
}

/** Puts the caret's mark in the place of the characters from `start` to `end`. */
export const markCaret = (text: RichTextValue, start: number, end: number): RichTextValue =>
	insert(text, START_OF_SELECTED_AREA, start, end);

export interface FoundCaret {
	attributes: Attributes;
	/** Absent when no text kept the mark. */
	caret?: { attributeKey: string; offset: number };
}

/** Takes the caret's mark out again and tells where it stood. */
export function findCaret(block: Pick<Block, 'name' | 'attributes'>): FoundCaret {
	const { attributes } = block;
	const attributeKey = retrieveSelectedAttribute(attributes);
	if (attributeKey === undefined) {
		return { attributes };
	}
	let offset = 0;
	const cleaned = changeText(block, attributeKey, (text) => {
		offset = text.text.indexOf(START_OF_SELECTED_AREA);
		return remove(text, offset, offset + 1);
	});
	return { attributes: cleaned, caret: { attributeKey, offset } };
}

/** Takes the caret's mark out of whichever of the blocks has it, and tells where it stood. */
export function takeCaret(blocks: readonly Block[]): {
	blocks: Block[];
	place?: Required<SelectionEdge>;
} {
	let place: Required<SelectionEdge> | undefined;
	const clean = (block: Block): Block => {
		if (place) {
			return block;
		}
		const { attributes, caret } = findCaret(block);
		if (caret) {
			place = { clientId: block.clientId, ...caret };
			return { ...block, attributes };
		}
		const innerBlocks = block.innerBlocks.map(clean);
		return place ? { ...block, innerBlocks } : block;
	};
	return { blocks: blocks.map(clean), place };
}

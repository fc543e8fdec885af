import type { Block, BlockType } from '@veltrane/blocks';
import { RichTextData, type RichTextValue, insert, remove } from '@veltrane/rich-text';
import type { Attributes } from '../state/block-tree';
import type { SelectionEdge } from '../state/types';
import { changeText } from '../text-attributes';

/**
 * A control character that no keyboard types. It marks the caret in a text while a block type's own
 * functions, such as `merge`, rewrite the block's attributes.
 */
export const START_OF_SELECTED_AREA = '\u0086';

/** Returns the name of the first attribute that holds rich text. */
export function findRichTextAttributeKey(blockType: BlockType | undefined): string | undefined {
	const attributes = Object.entries(blockType?.attributes ?? {});
	return attributes.find(([, { source }]) => source === 'rich-text' || source === 'html')?.[0];
}

/** Returns the name of the attribute whose text contains the caret marker. */
export function retrieveSelectedAttribute(attributes?: Attributes): string | undefined {
	return Object.keys(attributes ?? {}).find((key) => {
		const value = attributes![key];
		return (
			(typeof value === 'string' || value instanceof RichTextData) &&
			value.toString().includes(START_OF_SELECTED_AREA)
		);
	});
}

/** Replaces the characters from `start` to `end` by the caret marker. */
export const markCaret = (text: RichTextValue, start: number, end: number): RichTextValue =>
	insert(text, START_OF_SELECTED_AREA, start, end);

export interface FoundCaret {
	attributes: Attributes;
	/** Undefined when no text contains the marker any more. */
	caret?: { attributeKey: string; offset: number };
}

/** Removes the caret marker from a block's attributes, and returns the caret's position. */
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

/** Removes the caret marker from the block that contains it, at any depth, and returns the caret's position. */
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

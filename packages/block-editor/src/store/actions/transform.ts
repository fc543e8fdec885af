import { type Block, getBlockType, switchToBlockType } from '@veltrane/blocks';
import type { SelectionEdge } from '../state/types';
import { changeText, readText } from '../text-attributes';
import { findCaret, findRichTextAttributeKey, markCaret } from './caret-marker';
import type { Thunk } from './thunk';

type Place = Required<SelectionEdge>;

/**
 * Finds the caret marker in `marked`, and returns the same position in `blocks`. The two lists differ only in
 * the marker and in their client ids.
 */
function findPlace(marked: readonly Block[], blocks: readonly Block[]): Place | undefined {
	for (const [index, block] of blocks.entries()) {
		const twin = marked[index];
		if (twin?.name !== block.name) {
			return undefined;
		}
		const { caret } = findCaret(twin);
		const place = caret
			? { clientId: block.clientId, ...caret }
			: findPlace(twin.innerBlocks, block.innerBlocks);
		if (place) {
			return place;
		}
	}
	return undefined;
}

/** Returns the end of the last text in these blocks, if that is in a block that can be merged with others. */
function findEnd(blocks: readonly Block[]): Place | undefined {
	const last = blocks.at(-1);
	if (!last || last.innerBlocks.length > 0) {
		return last && findEnd(last.innerBlocks);
	}
	const type = getBlockType(last.name);
	const attributeKey = type?.merge && findRichTextAttributeKey(type);
	return attributeKey
		? { clientId: last.clientId, attributeKey, offset: readText(last, attributeKey).text.length }
		: undefined;
}

function withMark(block: Block, edge: SelectionEdge): Block | undefined {
	const { clientId, attributeKey = '', offset } = edge;
	const isInText = attributeKey in (getBlockType(block.name)?.attributes ?? {});
	return clientId === block.clientId && isInText && offset !== undefined
		? {
				...block,
				attributes: changeText(block, attributeKey, (text) => {
					const at = Math.min(offset, text.text.length);
					return markCaret(text, at, at);
				}),
			}
		: undefined;
}

/** Transforms a block to another type. The caret keeps its position in the text, or goes to the text's end. */
export function transformBlock(clientId: string, name: string): Thunk {
	return ({ select, dispatch, registry }) => {
		const block = select.getBlock(clientId);
		const blocks = block && switchToBlockType(block, name);
		if (!blocks) {
			return;
		}
		// The caret marker is put into a copy of the block, which is transformed too. The block itself gets
		// no marker, as a transform may turn its text into something else, such as an address.
		const marked = withMark(block, select.getSelectionEnd());
		const twins = (marked && switchToBlockType(marked, name)) ?? [];
		// The last block of the new type is selected. It may be followed by other blocks with content that
		// the new type can't hold.
		const last = blocks.findLastIndex((result) => result.name === name);
		const place = findPlace(twins, blocks) ?? findEnd(blocks.slice(0, last + 1));
		registry.batch(() => {
			dispatch.replaceBlocks(clientId, blocks, last);
			if (place && select.getBlock(place.clientId)) {
				dispatch.selectionChange(place.clientId, place.attributeKey, place.offset, place.offset);
			}
		});
	};
}

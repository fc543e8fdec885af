import { type Block, getBlockType, switchToBlockType } from '@veltrane/blocks';
import type { SelectionEdge } from '../state/types';
import { changeText, readText } from '../text-attributes';
import { findCaret, findRichTextAttributeKey, markCaret } from './caret-marker';
import type { Thunk } from './thunk';

type Place = Required<SelectionEdge>;

/** The place in `blocks` that has the caret's mark in `marked`, which are the same but for it. */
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

/** The end of the last of these blocks, if that is a line of running text. */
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

/** Turns a block into another kind. The caret stays between the same letters, or goes to the end of the text. */
export function transformBlock(clientId: string, name: string): Thunk {
	return ({ select, dispatch, registry }) => {
		const block = select.getBlock(clientId);
		const blocks = block && switchToBlockType(block, name);
		if (!blocks) {
			return;
		}
		// A copy carries the mark: a transform may make more of a text than a text.
		const marked = withMark(block, select.getSelectionEnd());
		const twins = (marked && switchToBlockType(marked, name)) ?? [];
		// Behind it may follow what it has no room for.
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

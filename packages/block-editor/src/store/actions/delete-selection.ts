import { cloneBlock, getBlockType, switchToBlockType } from '@veltrane/blocks';
import { remove } from '@veltrane/rich-text';
import type { Action } from '../state/actions';
import { changeText } from '../text-attributes';
import { markCaret, takeCaret } from './caret-marker';
import type { Thunk } from './thunk';

/**
 * Deletes a text selection that spans several blocks, and joins the remaining texts of the first and the last
 * block: in the first one, or in the last one when the user deletes forward.
 */
export function __unstableDeleteSelection(isForward?: boolean): Thunk<false | void> {
	return ({ select, dispatch, registry }) => {
		const [start, end] = [select.getSelectionStart(), select.getSelectionEnd()];
		if (start.clientId === end.clientId) {
			return undefined;
		}
		const isText = [start, end].every(
			({ attributeKey, offset }) => attributeKey && offset !== undefined,
		);
		if (!isText) {
			return false;
		}
		const edges = select.getCrossBlockEdges();
		if (!edges) {
			return undefined;
		}
		const [first, last] = edges;
		const firstBlock = select.getBlock(first.clientId)!;
		const lastBlock = select.getBlock(last.clientId)!;
		const target = isForward ? lastBlock : firstBlock;
		const merge = getBlockType(target.name)?.merge;
		if (!merge) {
			return undefined;
		}

		const cutFirst = {
			...cloneBlock(firstBlock),
			attributes: changeText(firstBlock, first.attributeKey, (text) =>
				remove(text, first.offset, text.text.length),
			),
		};
		const cutLast = {
			...cloneBlock(lastBlock),
			attributes: changeText(lastBlock, last.attributeKey, (text) =>
				markCaret(text, 0, last.offset),
			),
		};
		const other = isForward ? cutFirst : cutLast;
		const converted =
			firstBlock.name === lastBlock.name
				? [other]
				: [...(switchToBlockType(other, target.name) ?? [])];
		const joined = isForward ? converted.pop() : converted.shift();
		if (joined?.name !== target.name) {
			return undefined;
		}
		const attributes = isForward
			? merge(joined.attributes, cutLast.attributes)
			: merge(cutFirst.attributes, joined.attributes);
		const merged = {
			...target,
			attributes: { ...target.attributes, ...attributes },
			// The inner blocks of the last block follow its text, so they are outside the selection.
			innerBlocks: isForward ? target.innerBlocks : [...target.innerBlocks, ...joined.innerBlocks],
		};
		const { blocks, place } = takeCaret(
			isForward ? [...converted, merged] : [merged, ...converted],
		);
		const clientIds = select.getSelectedBlockClientIds();
		registry.batch(() => {
			const position = select.getSelectedBlocksInitialCaretPosition();
			dispatch.replaceBlocks(clientIds, blocks, 0, position);
			if (place && select.getBlock(place.clientId)) {
				const { clientId, attributeKey, offset } = place;
				dispatch.selectionChange(clientId, attributeKey, offset, offset);
			}
		});
		return undefined;
	};
}

/** Extends a text selection to all of the blocks that it touches. */
export function __unstableExpandSelection(): Thunk<Action> {
	return ({ select, dispatch }) =>
		dispatch.selectionChange({
			start: { clientId: select.getSelectionStart().clientId },
			end: { clientId: select.getSelectionEnd().clientId },
		});
}

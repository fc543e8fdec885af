import {
	type Block,
	cloneBlock,
	getBlockSupport,
	getBlockType,
	isUnmodifiedDefaultBlock,
	switchToBlockType,
} from '@veltrane/blocks';
import { fastDeepEqual } from '@veltrane/compose/plain';
import { create } from '@veltrane/rich-text';
import { showsItself } from '../blank-block';
import type { Attributes } from '../state/block-tree';
import type { SelectionEdge } from '../state/types';
import { changeText } from '../text-attributes';
import { markCaret, takeCaret } from './caret-marker';
import type { Thunk } from './thunk';

/** Whether two containers differ in nothing but their inner blocks, and show nothing of their own. */
const areAlike = (container: Block, other: Block): boolean =>
	container.name === other.name &&
	!showsItself(container) &&
	container.isValid &&
	other.isValid &&
	Object.keys({ ...container.attributes, ...other.attributes }).every((key) =>
		fastDeepEqual(container.attributes[key], other.attributes[key]),
	);

/**
 * Moves the inner blocks of the second container to the end of the first, if the two are alike. Returns
 * whether they are.
 */
export function joinContainers(first: string, second: string): Thunk<boolean> {
	return ({ select, dispatch, registry }) => {
		const [container, other] = [select.getBlock(first), select.getBlock(second)];
		if (!container || !other || !areAlike(container, other)) {
			return false;
		}
		registry.batch(() => {
			dispatch.moveBlocksToPosition(select.getBlockOrder(second), second, first);
			// The move can be refused, so the second container is removed only if it is empty.
			if (select.getBlockCount(second) === 0) {
				dispatch.removeBlock(second, false);
			}
		});
		return true;
	};
}

/** Returns a container's inner blocks, and its own text as blocks, such as the citation of a quote. */
const getContents = ({ name, attributes, innerBlocks }: Block): Block[] =>
	getBlockType(name)?.transforms?.ungroup?.(attributes, innerBlocks) ?? innerBlocks;

/**
 * Selects a block, by default `first`. Whoever deletes forward at the end of `first` keeps the caret there instead, as the
 * next press would remove what is selected.
 */
function selectUnlessIn(first: string, clientId = first): Thunk {
	return ({ select, dispatch }) => {
		if (!select.isBlockSelected(first) && !select.hasSelectedInnerBlock(first, true)) {
			dispatch.selectBlock(clientId);
		}
	};
}

/** Moves a block's contents into the container before the block. */
function mergeIntoContainer(container: Block, block: Block): Thunk {
	return ({ select, dispatch, registry }) => {
		const converted = switchToBlockType(block, container.name);
		const added = converted?.length === 1 ? getContents(converted[0]!) : [];
		const canTakeOver =
			added.length > 0 &&
			added.every(({ name }) => select.canInsertBlockType(name, container.clientId));
		if (!canTakeOver) {
			dispatch(selectUnlessIn(container.clientId));
			return;
		}
		registry.batch(() => {
			// `added` may contain the block's own inner blocks, so the block is removed first.
			dispatch.removeBlock(block.clientId, false);
			if (select.getBlock(block.clientId)) {
				return;
			}
			dispatch.insertBlocks(added, undefined, container.clientId, false);
			dispatch(selectUnlessIn(container.clientId, added[0]!.clientId));
			const next = select.getNextBlockClientId(container.clientId);
			if (next) {
				dispatch.joinContainers(container.clientId, next);
			}
		});
	};
}

/**
 * Returns the caret's position if the caret is in one of the two blocks. Returns undefined if it is in
 * neither, or in a text in which a marker couldn't be found after the merge.
 */
function getCaretIn(
	blocks: readonly [Block, Block],
	{ clientId, attributeKey, offset }: SelectionEdge,
): { clientId: string; attributeKey: string; offset: number } | undefined {
	const holder = blocks.find((block) => block.clientId === clientId);
	if (!holder) {
		return undefined;
	}
	if (!getBlockType(holder.name)?.attributes?.[attributeKey ?? '']) {
		console.error(
			typeof attributeKey === 'number'
				? 'RichText needs an identifier prop that is the block attribute key of the attribute it controls. Its type is expected to be a string, but was number'
				: 'The RichText identifier prop does not match any attributes defined by the block.',
		);
		return undefined;
	}
	return offset === undefined
		? undefined
		: { clientId: holder.clientId, attributeKey: attributeKey!, offset };
}

/**
 * Converts a block to the type `name`. Returns undefined if the result doesn't start with a block of that
 * type, such as for a quote that starts with a picture.
 */
function convert(block: Block, name: string): Block[] | undefined {
	const converted = block.name === name ? [block] : switchToBlockType(block, name);
	return converted?.[0]?.name === name ? converted : undefined;
}

/**
 * Whether the merged block takes the place of the second one, which has the caret. Blocks of one type share a
 * view, so the native text view then keeps the keyboard, and no letter is lost that the user types during the
 * merge.
 */
const isSucceededBy = (first: Block, second: Block, { clientId }: SelectionEdge): boolean =>
	first.name === second.name && clientId === second.clientId;

/** Puts the first block's contents into the second block, which is empty and has the caret. */
function fillWithFirst(first: Block, { clientId }: Block, attributeKey: string): Thunk {
	return ({ select, dispatch, registry }) =>
		registry.batch(() => {
			dispatch.replaceBlocks([first.clientId, clientId], { ...first, clientId }, 0);
			const text = select.getBlockAttributes(clientId)?.[attributeKey];
			const { length } = create({ html: String(text ?? '') }).text;
			dispatch.selectionChange(clientId, attributeKey, length, length);
		});
}

function mergeText(
	first: Block,
	second: Block,
	merge: (attributes: Attributes, added: Attributes) => Attributes,
): Thunk {
	return ({ select, dispatch, registry }) => {
		const caret = getCaretIn([first, second], select.getSelectionStart());
		const copyWithCaret = (block: Block): Block => {
			const copy = cloneBlock(block);
			if (caret?.clientId !== block.clientId) {
				return copy;
			}
			const attributes = changeText(copy, caret.attributeKey, (text) => {
				const offset = Math.min(caret.offset, text.text.length);
				return markCaret(text, offset, offset);
			});
			return { ...copy, attributes };
		};
		const [joined, ...others] = convert(copyWithCaret(second), first.name) ?? [];
		if (!joined) {
			return;
		}
		const merged = {
			...first,
			clientId: caret && isSucceededBy(first, second, caret) ? second.clientId : first.clientId,
			attributes: {
				...first.attributes,
				...merge(copyWithCaret(first).attributes, joined.attributes),
			},
			innerBlocks: [...first.innerBlocks, ...joined.innerBlocks],
		};
		const { blocks, place } = takeCaret([merged, ...others]);
		registry.batch(() => {
			dispatch.replaceBlocks([first.clientId, second.clientId], blocks, 0);
			if (place && select.getBlock(place.clientId)) {
				const { clientId, attributeKey, offset } = place;
				dispatch.selectionChange(clientId, attributeKey, offset, offset);
			}
		});
	};
}

/** Merges a block with the one that follows it. The caret keeps its position in the text. */
export function mergeBlocks(firstBlockClientId: string, secondBlockClientId: string): Thunk {
	return ({ select, dispatch, registry }) => {
		const first = select.getBlock(firstBlockClientId);
		const second = select.getBlock(secondBlockClientId);
		const firstType = first && getBlockType(first.name);
		if (!first || !firstType || !second) {
			return;
		}
		// An invalid block is saved as it was read, so any text that was merged into it would be lost. The
		// editor may not even know which text it contains.
		const damaged = [first, second].find(({ isValid }) => !isValid);
		if (!damaged && !firstType.merge && getBlockSupport(firstType, '__experimentalOnMerge')) {
			dispatch(mergeIntoContainer(first, second));
			return;
		}
		const caret = select.getSelectionStart();
		const untouched = [first, second].find((block) => isUnmodifiedDefaultBlock(block));
		const isFilled = !damaged && untouched === second && isSucceededBy(first, second, caret);
		if (isFilled && caret.attributeKey) {
			dispatch(fillWithFirst(first, second, caret.attributeKey));
		} else if (untouched) {
			const { clientId } = untouched;
			const isSelected = select.isBlockSelected(clientId);
			registry.batch(() => {
				dispatch.removeBlock(clientId, isSelected && untouched === second);
				// If no block is selected after the removal, the user has deleted forward. The caret then
				// goes to the block that follows.
				if (!isSelected || select.hasSelectedBlock()) return;
				if (caret.attributeKey && caret.attributeKey in second.attributes) {
					dispatch.selectionChange(second.clientId, caret.attributeKey, 0, 0);
				} else {
					dispatch.selectBlock(second.clientId);
				}
			});
		} else if (!damaged && firstType.merge) {
			dispatch(mergeText(first, second, firstType.merge));
		} else {
			dispatch(selectUnlessIn(first.clientId, damaged?.clientId));
		}
	};
}

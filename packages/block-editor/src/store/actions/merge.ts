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

/** Whether nothing but what stands in them is to be seen of two containers, and tells them apart. */
const areAlike = (container: Block, other: Block): boolean =>
	container.name === other.name &&
	!showsItself(container) &&
	container.isValid &&
	other.isValid &&
	Object.keys({ ...container.attributes, ...other.attributes }).every((key) =>
		fastDeepEqual(container.attributes[key], other.attributes[key]),
	);

/** Moves what the second of two containers holds to the end of the first; tells whether they are alike. */
export function joinContainers(first: string, second: string): Thunk<boolean> {
	return ({ select, dispatch, registry }) => {
		const [container, other] = [select.getBlock(first), select.getBlock(second)];
		if (!container || !other || !areAlike(container, other)) {
			return false;
		}
		registry.batch(() => {
			dispatch.moveBlocksToPosition(select.getBlockOrder(second), second, first);
			// The move can be refused: only what is empty may go.
			if (select.getBlockCount(second) === 0) {
				dispatch.removeBlock(second, false);
			}
		});
		return true;
	};
}

/** What a container holds, with what it says by itself, as a quote does its citation. */
const getContents = ({ name, attributes, innerBlocks }: Block): Block[] =>
	getBlockType(name)?.transforms?.ungroup?.(attributes, innerBlocks) ?? innerBlocks;

/** Takes what a block holds over into the container before it. */
function mergeIntoContainer(container: Block, block: Block): Thunk {
	return ({ select, dispatch, registry }) => {
		const converted = switchToBlockType(block, container.name);
		const added = converted?.length === 1 ? getContents(converted[0]!) : [];
		const canTakeOver =
			added.length > 0 &&
			added.every(({ name }) => select.canInsertBlockType(name, container.clientId));
		if (!canTakeOver) {
			dispatch.selectBlock(container.clientId);
			return;
		}
		registry.batch(() => {
			// The inner blocks may be the very ones that stand in the block, so it goes first.
			dispatch.removeBlock(block.clientId);
			if (select.getBlock(block.clientId)) {
				return;
			}
			dispatch.insertBlocks(added, undefined, container.clientId);
			dispatch.selectBlock(added[0]!.clientId);
			const next = select.getNextBlockClientId(container.clientId);
			if (next) {
				dispatch.joinContainers(container.clientId, next);
			}
		});
	};
}

/** Where the caret stands in one of two blocks, if it can be found again once they are joined. */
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

/** What a block is as one of another kind; nothing if that begins with no such block, as a quote with a picture. */
function convert(block: Block, name: string): Block[] | undefined {
	const converted = block.name === name ? [block] : switchToBlockType(block, name);
	return converted?.[0]?.name === name ? converted : undefined;
}

/**
 * Blocks of one kind have the same view. What they become is then the one with the caret: its view keeps the
 * keyboard, and no letter is lost that is typed meanwhile.
 */
const isSucceededBy = (first: Block, second: Block, { clientId }: SelectionEdge): boolean =>
	first.name === second.name && clientId === second.clientId;

/** Puts what the first block holds into the second, an untouched one with the caret. */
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

/** Joins a block with the one that follows it; the caret stays where it was in the text. */
export function mergeBlocks(firstBlockClientId: string, secondBlockClientId: string): Thunk {
	return ({ select, dispatch, registry }) => {
		const first = select.getBlock(firstBlockClientId);
		const second = select.getBlock(secondBlockClientId);
		const firstType = first && getBlockType(first.name);
		if (!first || !firstType || !second) {
			return;
		}
		// A damaged block is written as it was read: what joined it would be lost, and what it says needn't be known.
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
				// Whoever deletes forward goes on with what follows.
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
			dispatch.selectBlock((damaged ?? first).clientId);
		}
	};
}

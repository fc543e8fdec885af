import { store } from '@veltrane/block-editor/store';
import {
	type Block,
	cloneBlock,
	createBlock,
	getDefaultBlockName,
	switchToBlockType,
} from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { readItem } from '../text/content';

/*
 * A list reads as lines, however deep each stands. What changes the level of a line, or joins two, leaves
 * all of them in their order. A damaged list or line takes in no other: it is written as it was read. And a
 * line may stand in no list, where a site or another editor put it.
 */

const selectorsOf = (registry: Registry) => registry.select(store);
type Selectors = ReturnType<typeof selectorsOf>;

const isList = (block: Block | null | undefined): block is Block =>
	block?.name === 'core/list' && block.isValid;

/** The item that an item stands below; nothing at the top level. */
export function getParentItem(select: Selectors, clientId: string): string | undefined {
	const parent = select.getBlockRootClientId(select.getBlockRootClientId(clientId));
	return parent && select.getBlockName(parent) === 'core/list-item' ? parent : undefined;
}

/** The item that an item can be put below. */
export function getItemBefore(select: Selectors, clientId: string): string | undefined {
	const previous = select.getPreviousBlockClientId(clientId);
	const isItem =
		previous && select.getBlockName(previous) === 'core/list-item' && select.isBlockValid(previous);
	return isItem ? previous : undefined;
}

/** The item with more lines at the end of those below it; `newList` holds them when it had none. */
function addLines(item: Block, lines: readonly Block[], newList: () => Block): Block {
	if (lines.length === 0) {
		return item;
	}
	const inner = item.innerBlocks.slice();
	// A site may have put other blocks into an item, which hold no lines.
	const last = isList(inner.at(-1)) ? inner.pop()! : newList();
	return {
		...item,
		innerBlocks: [...inner, { ...last, innerBlocks: [...last.innerBlocks, ...lines] }],
	};
}

/** Puts blocks in the place of others that they hold, with the caret where it was. */
function rearrange(registry: Registry, clientIds: readonly string[], blocks: readonly Block[]) {
	const { getSelectionEnd, getSelectionStart } = registry.select(store);
	const { replaceBlocks, resetSelection } = registry.dispatch(store);
	const [start, end] = [getSelectionStart(), getSelectionEnd()];
	registry.batch(() => {
		replaceBlocks(clientIds, blocks);
		resetSelection(start, end, 0);
	});
}

function canMoveAway(select: Selectors, lines: readonly Block[], list: string): boolean {
	const clientIds = lines.map(({ clientId }) => clientId);
	return select.canMoveBlocks(clientIds, list) && select.canRemoveBlocks(clientIds, list);
}

/**
 * Moves neighbouring items up a level, behind the one that they stand below; the lines after them stay
 * below them. Tells whether there was such a level.
 */
export function outdentListItem(registry: Registry, clientIds: readonly string[]): boolean {
	const select = registry.select(store);
	const [first] = clientIds;
	const parent = first && select.getBlock(getParentItem(select, first));
	if (!parent) {
		return false;
	}
	const list = select.getBlock(select.getBlockRootClientId(first))!;
	const place = select.getBlockIndex(first);
	const lines = list.innerBlocks.slice(place);
	const listPlace = select.getBlockIndex(list.clientId);
	const listsBelow = parent.innerBlocks.slice(listPlace + 1);
	const isLast = lines.length === clientIds.length && listsBelow.length === 0;
	const canTakeOthers = isLast || lines[clientIds.length - 1]!.isValid;
	if (!canTakeOthers || !canMoveAway(select, lines, list.clientId)) {
		return false;
	}
	const above = parent.innerBlocks.slice(0, listPlace);
	if (place > 0) {
		above.push({ ...list, innerBlocks: list.innerBlocks.slice(0, place) });
	}
	const moved = lines.splice(0, clientIds.length);
	const last = addLines(moved.pop()!, lines, () => cloneBlock(list, {}, []));
	rearrange(
		registry,
		[parent.clientId],
		[
			{ ...parent, innerBlocks: above },
			...moved,
			{ ...last, innerBlocks: [...last.innerBlocks, ...listsBelow] },
		],
	);
	return true;
}

/** Moves an item, or all that are selected, below the one before. Tells whether there was one. */
export function indentListItem(registry: Registry, clientId: string): boolean {
	const select = registry.select(store);
	const selected = select.getMultiSelectedBlockClientIds();
	const clientIds = selected.length > 0 ? selected : [clientId];
	const previous = select.getBlock(getItemBefore(select, clientIds[0]!));
	const lines = select.getBlocksByClientId(clientIds).filter((block) => block !== null);
	const list = select.getBlockRootClientId(clientIds[0]) ?? '';
	if (!previous || !canMoveAway(select, lines, list)) {
		return false;
	}
	rearrange(
		registry,
		[previous.clientId, ...clientIds],
		[addLines(previous, lines, () => createBlock('core/list'))],
	);
	return true;
}

/** Ends the list at an item, with its text in its place. The lines after it are a list of their own. */
function endList(registry: Registry, clientId: string): void {
	const select = registry.select(store);
	const { replaceBlocks, selectBlock } = registry.dispatch(store);
	const list = select.getBlock(select.getBlockRootClientId(clientId));
	if (!isList(list)) {
		replaceBlocks(
			clientId,
			switchToBlockType(select.getBlock(clientId)!, getDefaultBlockName()!) ?? [],
			0,
		);
		return;
	}
	const place = select.getBlockIndex(clientId);
	const linesBefore = list.innerBlocks.slice(0, place);
	const { attributes, innerBlocks: inner } = list.innerBlocks[place]!;
	const linesAfter = [
		...inner.filter(isList).flatMap(({ innerBlocks }) => innerBlocks),
		...list.innerBlocks.slice(place + 1),
	];
	const others = inner.filter((block) => !isList(block));
	const text = createBlock(getDefaultBlockName()!, readItem(attributes));
	// The longer part stays the list that it is: each item that changes lists is drawn anew.
	const isFirstKept = linesBefore.length >= linesAfter.length && place > 0;
	const before = isFirstKept
		? { ...list, innerBlocks: linesBefore }
		: cloneBlock(list, {}, linesBefore);
	const after = isFirstKept
		? cloneBlock(list, {}, linesAfter)
		: { ...list, innerBlocks: linesAfter };
	const isLocked = !select.canRemoveBlock(
		list.clientId,
		select.getBlockRootClientId(list.clientId),
	);
	const blocks = [
		// A list without lines is given an empty one, which readers would see.
		...(place > 0 || (isLocked && linesAfter.length === 0) ? [before] : []),
		text,
		...others,
		...(linesAfter.length > 0 ? [after] : []),
	];
	registry.batch(() => {
		replaceBlocks(list.clientId, blocks, blocks.indexOf(text));
		if (select.getBlock(text.clientId)) {
			selectBlock(text.clientId);
		}
	});
}

/** What Enter does in an empty item: it leaves its level, and from the top level the list. */
export function leaveLevel(registry: Registry, clientId: string): void {
	if (getParentItem(registry.select(store), clientId)) {
		outdentListItem(registry, [clientId]);
	} else {
		endList(registry, clientId);
	}
}

/** Puts blocks behind the outermost list that an item stands in. */
export function insertAfterList(
	registry: Registry,
	clientId: string,
	blocks: readonly Block[],
	updateSelection: boolean,
): void {
	const select = registry.select(store);
	const [list = clientId] = select.getBlockParentsByBlockName(clientId, 'core/list');
	if (blocks.length > 0) {
		const container = select.getBlockRootClientId(list) ?? '';
		const place = select.getBlockIndex(list) + 1;
		registry.dispatch(store).insertBlocks(blocks, place, container, updateSelection);
	}
}

/** The lists in an item. What else a site put there holds no lines. */
const getLists = (select: Selectors, clientId: string): string[] =>
	select.isBlockValid(clientId)
		? select.getBlockOrder(clientId).filter((inner) => isList(select.getBlock(inner)))
		: [];

/** The lines one level below an item, which may stand in several lists. */
const getLinesBelow = (select: Selectors, clientId: string): string[] =>
	getLists(select, clientId).flatMap((list) => select.getBlockOrder(list));

/** The line that is read last of an item and those below it. */
function getLastLine(select: Selectors, clientId: string): string {
	const last = getLinesBelow(select, clientId).at(-1);
	return last ? getLastLine(select, last) : clientId;
}

/** The line that is read after an item and those below it. */
function getNextLine(select: Selectors, clientId: string): string | undefined {
	const parent = getParentItem(select, clientId);
	if (!parent) {
		return select.getNextBlockClientId(clientId) ?? undefined;
	}
	const lines = getLinesBelow(select, parent);
	return lines[lines.indexOf(clientId) + 1] ?? getNextLine(select, parent);
}

/** Joins the texts of two lines. What stood below the second one follows. */
function joinLines(registry: Registry, first: string, second: string): void {
	const select = registry.select(store);
	const { mergeBlocks, moveBlocksToPosition, removeBlocks } = registry.dispatch(store);
	const list = select.getBlockRootClientId(first)!;
	const canTakeOthers = select.isBlockValid(first) && isList(select.getBlock(list));
	if (!select.canRemoveBlock(second, select.getBlockRootClientId(second))) {
		return;
	}
	registry.batch(() => {
		let place = select.getBlockIndex(first) + 1;
		const lists = canTakeOthers ? getLists(select, second) : [];
		for (const nested of lists) {
			const lines = select.getBlockOrder(nested);
			moveBlocksToPosition(lines, nested, list, place);
			place += lines.length;
			if (select.getBlockCount(nested) > 0) {
				return;
			}
		}
		// The lists are empty now, and would go along with the text, as other blocks in the item do.
		removeBlocks(lists, false);
		mergeBlocks(first, second);
	});
}

/**
 * What deleting across the border of an item does: forward at its end, else at its start. Nested lines move
 * up a level first; `mergeList` joins the list itself with what is beside it.
 */
export function mergeListItem(
	registry: Registry,
	clientId: string,
	isForward: boolean,
	mergeList?: (isForward: boolean) => void,
): void {
	const select = registry.select(store);
	const previous = select.getPreviousBlockClientId(clientId);
	const second = isForward
		? (getLinesBelow(select, clientId)[0] ?? getNextLine(select, clientId))
		: clientId;
	if (second && getParentItem(select, second) && select.isBlockValid(second)) {
		outdentListItem(registry, [second]);
	} else if (second && (isForward || previous)) {
		joinLines(registry, isForward ? clientId : getLastLine(select, previous!), second);
	} else {
		mergeList?.(isForward);
	}
}

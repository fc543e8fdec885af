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

/* The operations that change the level of a list item, or join two items. They keep all items in the order in
   which a list is read, whatever their levels. A damaged list or item gets no other items, because it is
   saved as it was read. An item may also be outside any list, if the site or another editor has put it there. */

const selectorsOf = (registry: Registry) => registry.select(store);
type Selectors = ReturnType<typeof selectorsOf>;

const isList = (block: Block | null | undefined): block is Block =>
	block?.name === 'core/list' && block.isValid;

/** Returns the item that contains the given item, or undefined if the given item is on the top level. */
export function getParentItem(select: Selectors, clientId: string): string | undefined {
	const parent = select.getBlockRootClientId(select.getBlockRootClientId(clientId));
	return parent && select.getBlockName(parent) === 'core/list-item' ? parent : undefined;
}

/** Returns the item before the given one, if other items can be nested in it. */
export function getItemBefore(select: Selectors, clientId: string): string | undefined {
	const previous = select.getPreviousBlockClientId(clientId);
	const isItem =
		previous && select.getBlockName(previous) === 'core/list-item' && select.isBlockValid(previous);
	return isItem ? previous : undefined;
}

/**
 * Adds items below an item, after those that are there already. `newList` creates a list for them if the item
 * has none.
 */
function addLines(item: Block, lines: readonly Block[], newList: () => Block): Block {
	if (lines.length === 0) {
		return item;
	}
	const inner = item.innerBlocks.slice();
	// The site may have put other blocks into the item, which can't contain list items.
	const last = isList(inner.at(-1)) ? inner.pop()! : newList();
	return {
		...item,
		innerBlocks: [...inner, { ...last, innerBlocks: [...last.innerBlocks, ...lines] }],
	};
}

/** Replaces blocks by others that contain them, and keeps the selection. */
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
 * Moves neighbouring items one level up, after the item that contains them. The items that follow them become
 * their nested items. Returns whether the items had a higher level to move to.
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

/** Moves an item, or all selected ones, below the item before it. Returns whether there was such an item. */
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

/** Replaces an item by a text block, which ends the list. The items after it become a list of their own. */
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
	// The longer part keeps the list's id, because items that move to another list are rendered anew.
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
		// An empty list would get a new empty item, which the site's readers would see. So an empty first
		// part is kept only if the list can't be removed.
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

/** Handles Enter in an empty item: moves it one level up or, from the top level, out of the list. */
export function leaveLevel(registry: Registry, clientId: string): void {
	if (getParentItem(registry.select(store), clientId)) {
		outdentListItem(registry, [clientId]);
	} else {
		endList(registry, clientId);
	}
}

/** Inserts blocks after the outermost list that contains the item. */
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

/** Returns the lists in an item. The site may have put other blocks there, which contain no items. */
const getLists = (select: Selectors, clientId: string): string[] =>
	select.isBlockValid(clientId)
		? select.getBlockOrder(clientId).filter((inner) => isList(select.getBlock(inner)))
		: [];

/** Returns the items one level below an item. They may be in several lists. */
const getLinesBelow = (select: Selectors, clientId: string): string[] =>
	getLists(select, clientId).flatMap((list) => select.getBlockOrder(list));

/** Returns the last item in reading order among an item and those below it. */
function getLastLine(select: Selectors, clientId: string): string {
	const last = getLinesBelow(select, clientId).at(-1);
	return last ? getLastLine(select, last) : clientId;
}

/** Returns the item that follows an item and those below it in reading order. */
function getNextLine(select: Selectors, clientId: string): string | undefined {
	const parent = getParentItem(select, clientId);
	if (!parent) {
		return select.getNextBlockClientId(clientId) ?? undefined;
	}
	const lines = getLinesBelow(select, parent);
	return lines[lines.indexOf(clientId) + 1] ?? getNextLine(select, parent);
}

/** Joins the texts of two items. The items below the second one move after the first one. */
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
		// The empty lists are removed first. Otherwise `mergeBlocks` would move them along with the text, as
		// it does with other blocks in the item.
		removeBlocks(lists, false);
		mergeBlocks(first, second);
	});
}

/**
 * Handles deleting at the end of an item, if `isForward`, or at its start. The item after the caret moves one
 * level up if it is nested. Otherwise its text is joined with that of the item before the caret. If one of
 * the two items is missing, `mergeList` joins the list with the block next to it.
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

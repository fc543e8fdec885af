import {
	type Block,
	getBlockType,
	getDefaultBlockName,
	switchToBlockType,
	writesInnerBlocks,
} from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Dispatch } from '../../store/actions/thunk';
import { isBlankBlock, isEmptyLine, showsItself, showsWhenEmpty } from '../../store/blank-block';

/**
 * Handles a deletion across the border of a block: with Delete at the end of its text (`isForward`), or with
 * Backspace at the start.
 */
export function mergeAcross(registry: Registry, clientId: string, isForward: boolean): void {
	const select = registry.select(store);
	const dispatch = unlock<Dispatch>(registry.dispatch(store));
	const container = select.getBlockRootClientId(clientId);

	/**
	 * Moves the first block of a container out of it, to the position before the container. The block becomes
	 * plain text if the surrounding list doesn't accept it.
	 */
	function moveFirstUp(from: string, updateSelection: boolean): void {
		const target = select.getBlockRootClientId(from) ?? '';
		const [first, ...others] = select.getBlocks(from);
		const whole = select.getBlock(from)!;
		const { name, attributes, isValid } = whole;
		// Nothing is moved out of a synced pattern, whose content is shared with other posts, or out of an
		// invalid container, which may contain text that the editor doesn't know of. A block of an unknown type is
		// saved as it was read, so that what was moved out of it would be there twice.
		const isOwn = !select.areInnerBlocksControlled(from) && isValid;
		if (!first || !isOwn || !writesInnerBlocks(name, attributes)) {
			return;
		}
		const isLast = others.length === 0;
		const isKept = isLast ? showsWhenEmpty(whole) : showsItself(whole);
		if (isKept && (isEmptyLine(first) || isBlankBlock(first))) {
			registry.batch(() => {
				// The last text block of the container stays, so that the user can write in it again.
				if (!isLast) {
					dispatch.removeBlock(first.clientId, false);
				}
				dispatch.selectBlock(from);
			});
			return;
		}
		// The container's own text remains as blocks when the container is removed, such as the citation of a
		// quote.
		const remains = isLast ? getBlockType(name)?.transforms?.ungroup?.(attributes, []) : undefined;
		if (isLast && isBlankBlock(first) && !remains?.length) {
			dispatch.removeBlock(from);
			return;
		}
		const canInsert = (block: Block) => select.canInsertBlockType(block.name, target);
		if (remains && !(select.canRemoveBlock(from, target) && remains.every(canInsert))) {
			return;
		}
		registry.batch(() => {
			const place = select.getBlockIndex(from);
			if (canInsert(first)) {
				dispatch.moveBlocksToPosition([first.clientId], from, target, place);
			} else {
				const text = switchToBlockType(first, getDefaultBlockName() ?? '') ?? [];
				const canReplace =
					text.length > 0 && select.canRemoveBlock(first.clientId, from) && text.every(canInsert);
				if (canReplace) {
					dispatch.removeBlock(first.clientId, false);
				}
				if (canReplace && !select.getBlock(first.clientId)) {
					dispatch.insertBlocks(text, place, target, updateSelection);
				}
			}
			const emptied = select.getBlock(from);
			if (emptied && remains && emptied.innerBlocks.length === 0) {
				dispatch.insertBlocks(remains, select.getBlockIndex(from), target, false);
				dispatch.removeBlock(from, false);
			} else if (emptied && isBlankBlock(emptied)) {
				dispatch.removeBlock(from, false);
			}
		});
	}

	function mergeForward(): void {
		const next = select.getNextBlockClientId(clientId);
		const afterContainer = !next && container && select.getNextBlockClientId(container);
		if (afterContainer) {
			if (select.getBlockName(afterContainer) !== select.getBlockName(container)) {
				dispatch.mergeBlocks(container, afterContainer);
				return;
			}
			if (dispatch.joinContainers(container, afterContainer)) {
				return;
			}
		}
		if (!next) {
			return;
		}
		if (select.getBlockCount(next) > 0) {
			moveFirstUp(next, false);
		} else {
			dispatch.mergeBlocks(clientId, next);
		}
	}

	function mergeBackward(): void {
		const previous = select.getPreviousBlockClientId(clientId);
		if (previous) {
			dispatch.mergeBlocks(previous, clientId);
			return;
		}
		if (container) {
			const beforeContainer = select.getPreviousBlockClientId(container);
			if (!beforeContainer || !dispatch.joinContainers(beforeContainer, container)) {
				moveFirstUp(container, true);
			}
			return;
		}
		const block = select.getBlock(clientId);
		const defaultName = getDefaultBlockName() ?? '';
		if (block && block.name !== defaultName) {
			const text = switchToBlockType(block, defaultName);
			if (text && text.length > 0) {
				dispatch.replaceBlocks(clientId, text);
			}
		}
	}

	if (isForward) {
		mergeForward();
	} else {
		mergeBackward();
	}
}

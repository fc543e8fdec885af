import {
	type Block,
	getDefaultBlockName,
	isUnmodifiedBlock,
	switchToBlockType,
} from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { store } from '../store';

const haveSameAttributes = (block: Block, other: Block): boolean =>
	Object.keys(block.attributes).every((key) => block.attributes[key] === other.attributes[key]);

/** What happens when somebody deletes across the border of a block: forward at its end, else at its start. */
export function mergeAcross(registry: Registry, clientId: string, isForward: boolean): void {
	const select = registry.select(store);
	const dispatch = registry.dispatch(store);
	const container = select.getBlockRootClientId(clientId);

	/** Joins two neighbouring containers of one kind; tells whether they were such. */
	function joinContainers(first: string, second: string): boolean {
		const [a, b] = [select.getBlock(first), select.getBlock(second)];
		if (!a || !b || a.name !== b.name || !haveSameAttributes(a, b)) {
			return false;
		}
		registry.batch(() => {
			dispatch.moveBlocksToPosition(select.getBlockOrder(second), second, first);
			// A move can be refused: only what is empty may go.
			if (select.getBlockCount(second) === 0) {
				dispatch.removeBlock(second, false);
			}
		});
		return true;
	}

	/** Puts the first block of a container before it, as plain text if need be. */
	function moveFirstUp(from: string, updateSelection: boolean): void {
		const target = select.getBlockRootClientId(from) ?? '';
		const [first, ...others] = select.getBlocks(from);
		if (!first) {
			return;
		}
		if (others.length === 0 && isUnmodifiedBlock(first)) {
			dispatch.removeBlock(from);
			return;
		}
		registry.batch(() => {
			const place = select.getBlockIndex(from);
			if (select.canInsertBlockType(first.name, target)) {
				dispatch.moveBlocksToPosition([first.clientId], from, target, place);
			} else {
				const text = switchToBlockType(first, getDefaultBlockName() ?? '');
				const [added] = text ?? [];
				const canReplace =
					added &&
					select.canRemoveBlock(first.clientId, from) &&
					text!.every(({ name }) => select.canInsertBlockType(name, target));
				if (canReplace) {
					dispatch.removeBlock(first.clientId, false);
				}
				if (canReplace && !select.getBlock(first.clientId)) {
					dispatch.insertBlocks(text!, place, target, updateSelection);
				}
			}
			const emptied = select.getBlock(from);
			if (emptied && emptied.innerBlocks.length === 0 && isUnmodifiedBlock(emptied)) {
				dispatch.removeBlock(from, false);
			}
		});
	}

	function mergeForward(): void {
		const afterContainer = container && select.getNextBlockClientId(container);
		if (afterContainer) {
			if (select.getBlockName(afterContainer) !== select.getBlockName(container)) {
				dispatch.mergeBlocks(container, afterContainer);
				return;
			}
			if (joinContainers(container, afterContainer)) {
				return;
			}
		}
		const next = select.getNextBlockClientId(clientId);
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
			if (!beforeContainer || !joinContainers(beforeContainer, container)) {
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

import { RichText, type RichTextProps, announceSelectedBlock } from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { type Block, createBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { convertToListItems } from './convert-to-list-items';
import {
	indentListItem,
	insertAfterList,
	leaveLevel,
	mergeListItem,
	outdentListItem,
} from './operations';

type Handlers = Required<Pick<RichTextProps, 'onEnter' | 'onSplit' | 'onReplace' | 'onMerge'>>;

/** Who only hears the list learns from this where the line stands by now: the caret went along with it. */
function announceIf(isMoved: boolean, registry: Registry): boolean {
	if (isMoved) {
		announceSelectedBlock(registry);
	}
	return isMoved;
}

/** Moves items up a level: those that are selected, unless others are named. */
export function useOutdentListItem(): (clientIds?: readonly string[]) => boolean {
	const registry = useRegistry();
	return (clientIds = registry.select(store).getSelectedBlockClientIds()) =>
		announceIf(outdentListItem(registry, clientIds), registry);
}

/** Moves an item, or all that are selected, below the one before. */
export function useIndentListItem(clientId: string): () => boolean {
	const registry = useRegistry();
	return () => announceIf(indentListItem(registry, clientId), registry);
}

/** Enter leaves the level of an empty item; any other one is split. */
export function useEnter(clientId: string): Handlers['onEnter'] {
	const registry = useRegistry();
	return () => {
		// Asked for now: a letter may have been typed since the view was drawn.
		const { content } = registry.select(store).getBlock(clientId)!.attributes;
		const isEmpty = RichText.isEmpty(content);
		if (isEmpty) {
			leaveLevel(registry, clientId);
		}
		return announceIf(isEmpty, registry);
	};
}

/** The items that are parts of one that was split, unlike what was pasted between them. */
const parts = new WeakSet<Block>();

/** An item for a part of the text. What stands below the item stays for `useReplace`. */
export function useSplit(clientId: string): Handlers['onSplit'] {
	const registry = useRegistry();
	return (content, keepsIdentity) => {
		const attributes = registry.select(store).getBlockAttributes(clientId);
		const item = createBlock('core/list-item', { ...attributes, content });
		const part = keepsIdentity ? { ...item, clientId } : item;
		parts.add(part);
		return part;
	};
}

/**
 * Puts blocks of any kind, as items, in the place of one. The last gets the lines below it. What can't be
 * an item, such as a picture, follows the list, and cuts no line in two.
 */
export function useReplace(
	clientId: string,
	onReplace: RichTextProps['onReplace'],
): RichTextProps['onReplace'] {
	const registry = useRegistry();
	return (
		onReplace &&
		((blocks, indexToSelect = blocks.length - 1, ...where) => {
			const others: Block[] = [];
			const itemsOfEach = blocks.map((block) => convertToListItems([block], others));
			const items = itemsOfEach.flat();
			const isLineKept = others.length > 0 && items.every((item) => parts.has(item));
			const last = items.pop();
			registry.batch(() => {
				insertAfterList(registry, clientId, others, isLineKept);
				if (last && !isLineKept) {
					const lists = registry.select(store).getBlocks(clientId);
					items.push({ ...last, innerBlocks: [...last.innerBlocks, ...lists] });
					const selected = itemsOfEach.slice(0, indexToSelect + 1).flat().length - 1;
					onReplace(items, Math.max(selected, 0), ...where);
				}
			});
		})
	);
}

/** Deleting across the border of an item joins lines, or moves one up a level. */
export function useMerge(
	clientId: string,
	mergeBlocks: RichTextProps['onMerge'],
): Handlers['onMerge'] {
	const registry = useRegistry();
	return (isForward) => mergeListItem(registry, clientId, isForward, mergeBlocks);
}

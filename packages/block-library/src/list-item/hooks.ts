import { RichText, type RichTextProps, announceSelectedBlock } from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { indentListItem, leaveLevel, mergeListItem, outdentListItem } from './operations';
import { replaceItem, splitItem } from './replace-item';

type Handlers = Required<Pick<RichTextProps, 'onEnter' | 'onSplit' | 'onReplace' | 'onMerge'>>;

/**
 * Announces the new position of the selected item to screen readers if the item has moved. The caret moves
 * with the item, so nothing else announces it.
 */
function announceIf(isMoved: boolean, registry: Registry): boolean {
	if (isMoved) {
		announceSelectedBlock(registry);
	}
	return isMoved;
}

/** Returns a function that moves list items one level up: the given ones or, by default, the selected ones. */
export function useOutdentListItem(): (clientIds?: readonly string[]) => boolean {
	const registry = useRegistry();
	return (clientIds = registry.select(store).getSelectedBlockClientIds()) =>
		announceIf(outdentListItem(registry, clientIds), registry);
}

/** Returns a function that moves a list item, or all selected ones, below the item before it. */
export function useIndentListItem(clientId: string): () => boolean {
	const registry = useRegistry();
	return () => announceIf(indentListItem(registry, clientId), registry);
}

/**
 * Returns the handler for Enter. In an empty item, Enter moves the item one level up or ends the list. Other
 * items are split.
 */
export function useEnter(clientId: string): Handlers['onEnter'] {
	const registry = useRegistry();
	return () => {
		// The text is read from the store, because letters may have been typed since the last rendering.
		const { content } = registry.select(store).getBlock(clientId)!.attributes;
		const isEmpty = RichText.isEmpty(content);
		if (isEmpty) {
			leaveLevel(registry, clientId);
		}
		return announceIf(isEmpty, registry);
	};
}

/** Returns the function that creates a list item for a part of a split text. */
export function useSplit(clientId: string): Handlers['onSplit'] {
	const registry = useRegistry();
	return (...part) => splitItem(registry, clientId, ...part);
}

/** Returns the function that replaces a list item by other blocks, which become list items. */
export function useReplace(
	clientId: string,
	onReplace: RichTextProps['onReplace'],
): RichTextProps['onReplace'] {
	const registry = useRegistry();
	return onReplace && ((...blocks) => replaceItem(registry, clientId, onReplace, ...blocks));
}

/**
 * Returns the handler for deleting at the edge of a list item, which joins two items or moves an item one
 * level up.
 */
export function useMerge(
	clientId: string,
	mergeBlocks: RichTextProps['onMerge'],
): Handlers['onMerge'] {
	const registry = useRegistry();
	return (isForward) => mergeListItem(registry, clientId, isForward, mergeBlocks);
}

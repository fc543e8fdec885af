import { RichText, type RichTextProps, announceSelectedBlock } from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { indentListItem, leaveLevel, mergeListItem, outdentListItem } from './operations';
import { replaceItem, splitItem } from './replace-item';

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

/** An item for a part of the text. */
export function useSplit(clientId: string): Handlers['onSplit'] {
	const registry = useRegistry();
	return (...part) => splitItem(registry, clientId, ...part);
}

/** Puts blocks of any kind, as items, in the place of one. */
export function useReplace(
	clientId: string,
	onReplace: RichTextProps['onReplace'],
): RichTextProps['onReplace'] {
	const registry = useRegistry();
	return onReplace && ((...blocks) => replaceItem(registry, clientId, onReplace, ...blocks));
}

/** Deleting across the border of an item joins lines, or moves one up a level. */
export function useMerge(
	clientId: string,
	mergeBlocks: RichTextProps['onMerge'],
): Handlers['onMerge'] {
	const registry = useRegistry();
	return (isForward) => mergeListItem(registry, clientId, isForward, mergeBlocks);
}

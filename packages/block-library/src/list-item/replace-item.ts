import type { RichTextProps } from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { type Block, createBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { convertToListItems } from './convert-to-list-items';
import { insertAfterList } from './operations';

type Replace = NonNullable<RichTextProps['onReplace']>;

/** The items that were created by splitting an item, as opposed to pasted ones. */
const parts = new WeakSet<Block>();

/** Creates an item for a part of a split text. `replaceItem` then moves the nested lists to the last part. */
export function splitItem(
	registry: Registry,
	clientId: string,
	content: string,
	keepsIdentity: boolean,
): Block {
	const attributes = registry.select(store).getBlockAttributes(clientId);
	const item = createBlock('core/list-item', { ...attributes, content });
	const part = keepsIdentity ? { ...item, clientId } : item;
	parts.add(part);
	return part;
}

/**
 * Replaces an item by blocks, which are converted to items. The last of these items gets the nested lists.
 * Blocks that can't become items, such as pictures, are inserted after the list. If only such blocks are
 * pasted into the item's text, the item isn't split.
 */
export function replaceItem(
	registry: Registry,
	clientId: string,
	onReplace: Replace,
	...[blocks, indexToSelect = blocks.length - 1, ...where]: Parameters<Replace>
): void {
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
}

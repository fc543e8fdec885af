import type { RichTextProps } from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { type Block, createBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { convertToListItems } from './convert-to-list-items';
import { insertAfterList } from './operations';

type Replace = NonNullable<RichTextProps['onReplace']>;

/** The items that are parts of one that was split, unlike what was pasted between them. */
const parts = new WeakSet<Block>();

/** An item for a part of the text. What stands below the item stays for `replaceItem`. */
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
 * Puts blocks of any kind, as items, in the place of one. The last gets the lines below it. What can't be
 * an item, such as a picture, follows the list, and cuts no line in two.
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

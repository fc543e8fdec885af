import {
	type Block,
	createBlock,
	getBlockType,
	getDefaultBlockName,
	isUnmodifiedDefaultBlock,
	switchToBlockType,
} from '@veltrane/blocks';
import { remove } from '@veltrane/rich-text';
import { isBlankBlock } from '../blank-block';
import { ROOT } from '../state/block-tree';
import type { SelectionEdge } from '../state/types';
import { changeText, readText } from '../text-attributes';
import { findRichTextAttributeKey } from './caret-marker';
import type { Dispatch, Selectors, Thunk } from './thunk';

/** One end of the selection, in a text that can be split. */
interface TextEnd {
	block: Block;
	attributeKey: string;
	offset: number;
}

interface Caret {
	clientId: string;
	attributeKey: string;
	offset: number;
}

function getTextEnd(select: Selectors, edge: SelectionEdge): TextEnd | undefined {
	const block = select.getBlock(edge.clientId);
	const attributeKey =
		typeof edge.attributeKey === 'string'
			? edge.attributeKey
			: findRichTextAttributeKey(getBlockType(block?.name ?? ''));
	return block && attributeKey && edge.offset !== undefined
		? { block, attributeKey, offset: edge.offset }
		: undefined;
}

/** Returns both ends of the selection in document order, or undefined if the blocks can't be split there. */
function getTextEnds(select: Selectors): readonly [TextEnd, TextEnd] | undefined {
	const start = getTextEnd(select, select.getSelectionStart());
	const end = getTextEnd(select, select.getSelectionEnd());
	if (
		!start ||
		!end ||
		select.getBlockRootClientId(start.block.clientId) !==
			select.getBlockRootClientId(end.block.clientId)
	) {
		return undefined;
	}
	const places = [start, end].map(({ block }) => select.getBlockIndex(block.clientId));
	const isBackward =
		places[0]! > places[1]! || (places[0] === places[1] && start.offset > end.offset);
	return isBackward ? [end, start] : [start, end];
}

const lengthOf = ({ block, attributeKey }: TextEnd): number =>
	readText(block, attributeKey).text.length;

/**
 * If the caret is at the start or the end of the text, inserts an empty block beside the block instead of
 * splitting it. Returns whether it did.
 */
function insertBeside(select: Selectors, dispatch: Dispatch, end: TextEnd): boolean {
	const { block, offset } = end;
	const length = lengthOf(end);
	const isAtStart = offset === 0 && length > 0;
	if (block.innerBlocks.length > 0 || (!isAtStart && offset !== length)) {
		return false;
	}
	const container = select.getBlockRootClientId(block.clientId) ?? ROOT;
	const defaultName = getDefaultBlockName();
	const name =
		defaultName && select.canInsertBlockType(defaultName, container) ? defaultName : block.name;
	const index = select.getBlockIndex(block.clientId);
	dispatch.insertBlocks([createBlock(name)], isAtStart ? index : index + 1, container, !isAtStart);
	return true;
}

/** Returns the block with the text before the selection, and the block with the text after it. */
function getHalves(first: TextEnd, last: TextEnd): { head: Block; tail: Block } {
	const isOneBlock = first.block.clientId === last.block.clientId;
	const headAttributes = changeText(first.block, first.attributeKey, (text) =>
		remove(text, first.offset, text.text.length),
	);
	const tailAttributes = changeText(last.block, last.attributeKey, (text) =>
		remove(text, 0, last.offset),
	);
	return {
		head: {
			...first.block,
			innerBlocks: isOneBlock ? [] : first.block.innerBlocks,
			attributes: headAttributes,
		},
		tail: {
			...last.block,
			clientId: isOneBlock ? createBlock(last.block.name).clientId : last.block.clientId,
			attributes: tailAttributes,
		},
	};
}

const convertFor = (target: Block, pasted: Block): readonly Block[] =>
	getBlockType(target.name)?.merge && pasted.name === target.name
		? [pasted]
		: (switchToBlockType(pasted, target.name) ?? []);

const canJoin = (target: Block, converted: Block | undefined): converted is Block =>
	converted?.name === target.name && getBlockType(target.name)?.merge !== undefined;

const join = (target: Block, before: Block, after: Block): Block => ({
	...target,
	attributes: {
		...target.attributes,
		...getBlockType(target.name)!.merge?.(before.attributes, after.attributes),
	},
	innerBlocks: [...before.innerBlocks, ...after.innerBlocks],
});

/**
 * Puts pasted blocks between the two halves. The first and the last pasted block are merged into the halves'
 * texts where their types allow it.
 */
function layBetween(
	pasted: readonly Block[],
	head: Block,
	tail: Block,
	keys: { head: string; tail: string },
): { blocks: Block[]; caret?: Caret } {
	const blocks: Block[] = [];
	let caret: Caret | undefined;
	const [first, ...rest] = pasted;
	const [joinedToHead, ...followers] = convertFor(head, first!);
	if (canJoin(head, joinedToHead)) {
		const joined = join(head, head, joinedToHead);
		const offset = readText(joined, keys.head).text.length;
		blocks.push(joined);
		caret = { clientId: head.clientId, attributeKey: keys.head, offset };
		rest.unshift(...followers);
	} else {
		blocks.push(...(isBlankBlock(head) ? [] : [head]), first!);
	}
	const last = rest.pop();
	blocks.push(...rest);
	if (!last) {
		return { blocks: isBlankBlock(tail) ? blocks : [...blocks, tail], caret };
	}
	const converted = convertFor(tail, last);
	const joinedToTail = converted.at(-1);
	if (!canJoin(tail, joinedToTail)) {
		return { blocks: [...blocks, last, ...(isBlankBlock(tail) ? [] : [tail])], caret };
	}
	const offset = readText(joinedToTail, keys.tail).text.length;
	return {
		blocks: [...blocks, ...converted.slice(0, -1), join(tail, joinedToTail, tail)],
		caret: { clientId: tail.clientId, attributeKey: keys.tail, offset },
	};
}

/**
 * Splits the text at the selection, or replaces the selection by pasted blocks. A focused text field doesn't
 * use this: it splits its own block (`rich-text/split.ts`).
 */
export function __unstableSplitSelection(pasted: readonly Block[] = []): Thunk {
	return ({ select, dispatch, registry }) => {
		const ends = getTextEnds(select);
		if (!ends) {
			return;
		}
		const [first, last] = ends;
		const meta = { pasted: pasted.length };
		const isCollapsed =
			first.block.clientId === last.block.clientId &&
			first.attributeKey === last.attributeKey &&
			first.offset === last.offset;
		if (isCollapsed && pasted.length > 0 && isUnmodifiedDefaultBlock(first.block)) {
			dispatch.replaceBlocks([first.block.clientId], pasted, pasted.length - 1, -1, meta);
			return;
		}
		if (isCollapsed && pasted.length === 0 && insertBeside(select, dispatch, first)) {
			return;
		}
		const { head, tail } = getHalves(first, last);
		const replaced = select.getSelectedBlockClientIds();
		if (pasted.length === 0) {
			registry.batch(() => {
				dispatch.replaceBlocks(replaced, [head, tail]);
				if (select.getBlockAttributes(tail.clientId) === tail.attributes) {
					dispatch.selectionChange(tail.clientId, last.attributeKey, 0, 0);
				}
			});
			return;
		}
		const { blocks, caret } = layBetween(pasted, head, tail, {
			head: first.attributeKey,
			tail: last.attributeKey,
		});
		registry.batch(() => {
			dispatch.replaceBlocks(replaced, blocks, blocks.length - 1, 0, meta);
			if (caret && select.getBlock(caret.clientId)) {
				dispatch.selectionChange(caret.clientId, caret.attributeKey, caret.offset, caret.offset);
			}
		});
	};
}

import { getDefaultBlockName, isUnmodifiedDefaultBlock } from '@veltrane/blocks';
import type { Select } from '@veltrane/data';
import { store } from '../store';

/** The position at which a new block is inserted. */
export interface Insertion {
	/** The container. An empty id, null or undefined stands for the post itself. */
	rootClientId: string | null | undefined;
	index: number;
	/** An empty text block at the index, which the new block replaces. */
	replacedClientId?: string;
}

/** The positions that the user can choose, relative to the selected block. */
export type InsertionOption = 'start' | 'before' | 'replace' | 'after' | 'end';

/** The position for a simple tap, and the positions that the user can choose, from first to last. */
export interface InsertionPosition {
	default: Insertion;
	options: ReadonlyMap<InsertionOption, Insertion>;
}

export interface InserterPlace {
	/** The container that the inserter belongs to; undefined for the post itself. */
	rootClientId?: string;
	/** The block that the inserter was opened for. */
	clientId?: string;
	/** Whether the inserter always adds to the end of its container, whatever is selected. */
	isAppender?: boolean;
}

/** Returns the positions for a new block, given the current post and selection. */
export function getInsertionPosition(
	select: Select,
	{ rootClientId, clientId, isAppender = false }: InserterPlace = {},
): InsertionPosition {
	const {
		getBlock,
		getBlockCount,
		getBlockIndex,
		getBlockRootClientId,
		getBlockSelectionEnd,
		getSettings,
	} = select(store);
	const selected = isAppender ? null : getBlock(getBlockSelectionEnd());
	const container = selected ? getBlockRootClientId(selected.clientId) : rootClientId;
	const at = (index: number): Insertion => ({ rootClientId: container, index });
	const end = at(getBlockCount(container));

	const options = new Map<InsertionOption, Insertion>([['start', at(0)]]);
	let usual = end;
	if (selected) {
		const index = getBlockIndex(selected.clientId);
		usual = at(index + 1);
		options.set('before', at(index));
		if (isUnmodifiedDefaultBlock(selected)) {
			usual = { ...at(index), replacedClientId: selected.clientId };
			options.set('replace', usual);
		}
		options.set('after', at(index + 1));
	}
	options.set('end', end);

	if (getSettings().__experimentalShouldInsertAtTheTop) {
		usual = at(0);
	} else if (clientId) {
		usual = at(getBlockIndex(clientId));
	}
	return { default: usual, options };
}

/**
 * Returns the position after the block, if text blocks are allowed there. If not, as in a list, returns the
 * position after the innermost container of the block that may be followed by a text block. A column, which no
 * text block may follow either, gets the new block itself, at its end.
 */
export function getPositionAfter(select: Select, clientId: string): Insertion | undefined {
	const {
		canInsertBlockType,
		getBlockCount,
		getBlockIndex,
		getBlockParents,
		getBlockRootClientId,
	} = select(store);
	const takesText = (container: string | null) =>
		canInsertBlockType(getDefaultBlockName() ?? '', container);
	if (takesText(clientId) && !takesText(getBlockRootClientId(clientId))) {
		return { rootClientId: clientId, index: getBlockCount(clientId) };
	}
	const before = [clientId, ...getBlockParents(clientId, true)].find((id) =>
		takesText(getBlockRootClientId(id)),
	);
	return before === undefined
		? undefined
		: { rootClientId: getBlockRootClientId(before), index: getBlockIndex(before) + 1 };
}

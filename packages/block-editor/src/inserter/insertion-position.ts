import { getDefaultBlockName, isUnmodifiedDefaultBlock } from '@veltrane/blocks';
import type { Select } from '@veltrane/data';
import { store } from '../store';

/** Where a new block goes. */
export interface Insertion {
	/** The container; the post itself is the empty id or none. */
	rootClientId: string | null | undefined;
	index: number;
	/** The empty text at the index, which gives way to the new block. */
	replacedClientId?: string;
}

/** The places that can be chosen, seen from the selected block. */
export type InsertionOption = 'start' | 'before' | 'replace' | 'after' | 'end';

/** Where a plain tap inserts, and the other places from first to last. */
export interface InsertionPosition {
	default: Insertion;
	options: ReadonlyMap<InsertionOption, Insertion>;
}

export interface InserterPlace {
	/** The container that the inserter belongs to; absent for the post itself. */
	rootClientId?: string;
	/** A block that the inserter is opened for. */
	clientId?: string;
	/** The inserter adds to the end of its container, whatever is selected. */
	isAppender?: boolean;
}

/** The places for a new block as the post and its selection are now. */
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

/** Behind the block, or behind the innermost container around it that stands where texts may: a list holds only items. */
export function getPlaceBehind(select: Select, clientId: string): Insertion | undefined {
	const { canInsertBlockType, getBlockIndex, getBlockParents, getBlockRootClientId } =
		select(store);
	const before = [clientId, ...getBlockParents(clientId, true)].find((id) =>
		canInsertBlockType(getDefaultBlockName() ?? '', getBlockRootClientId(id)),
	);
	return before === undefined
		? undefined
		: { rootClientId: getBlockRootClientId(before), index: getBlockIndex(before) + 1 };
}

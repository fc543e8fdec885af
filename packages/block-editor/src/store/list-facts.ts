import type { Block } from '@veltrane/blocks';
import type { BlockSelection } from './state/types';

type Blocks = readonly Block[];

/** What is known of a list of blocks beside its blocks. */
interface ListFacts {
	/** The list that it was before derived updates, which are no steps for undo. */
	derivedFrom?: Blocks;
	/** Its owner has to get it although nobody has touched the post. */
	isNewsForHost?: boolean;
	/** Somebody's change led to it: a post that undo or redo brings back to it is no untouched one. */
	isEdited?: boolean;
	/** What was selected in it last: undo that brings the list back selects it again. */
	selection?: BlockSelection;
	/** What the editor has made of it by itself, while its owner keeps the list as it was. */
	filledIn?: Block[];
	/** The owner's list that it shows: blocks that show in several places are copies. */
	original?: Blocks;
}

const facts = new WeakMap<Blocks, ListFacts>();

/** No list changes in place, so what is written down of one holds wherever undo and redo lead. */
export function factsOf(blocks: Blocks): ListFacts {
	let known = facts.get(blocks);
	if (!known) {
		facts.set(blocks, (known = {}));
	}
	return known;
}

/** Whether nothing but derived updates lies between two lists; one batch may hold several. */
export function isDerivedFrom(blocks: Blocks, earlier: Blocks): boolean {
	let former = factsOf(blocks).derivedFrom;
	while (former && former !== earlier) {
		former = factsOf(former).derivedFrom;
	}
	return former !== undefined;
}

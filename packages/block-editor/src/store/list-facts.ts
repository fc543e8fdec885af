import type { Block } from '@veltrane/blocks';
import type { BlockSelection } from './state/types';

type Blocks = readonly Block[];

/** What the editor remembers about a list of blocks. */
interface ListFacts {
	/** The list before derived updates, which make no undo steps. */
	derivedFrom?: Blocks;
	/** The list has to reach the post's record even if the user hasn't edited the post yet. */
	isNewsForHost?: boolean;
	/**
	 * The user's edits led to this list. If undo or redo brings the list back, the post still counts as
	 * edited.
	 */
	isEdited?: boolean;
	/** The last selection in this list. Undo restores the selection together with the list. */
	selection?: BlockSelection;
	/**
	 * The list that the editor derived from this one when it was shown, while the post's record keeps this
	 * one unchanged.
	 */
	filledIn?: Block[];
	/**
	 * The list in the record that this one is a copy of. A record that is shown in several places is copied
	 * for each.
	 */
	original?: Blocks;
}

const facts = new WeakMap<Blocks, ListFacts>();

/**
 * Returns the facts about a list. Lists are never changed in place, so the facts still hold when undo or redo
 * brings a list back.
 */
export function factsOf(blocks: Blocks): ListFacts {
	let known = facts.get(blocks);
	if (!known) {
		facts.set(blocks, (known = {}));
	}
	return known;
}

/**
 * Whether `blocks` came from `earlier` by derived updates alone. The function follows `derivedFrom` over
 * several lists, as one batch can contain several of these updates.
 */
export function isDerivedFrom(blocks: Blocks, earlier: Blocks): boolean {
	let former = factsOf(blocks).derivedFrom;
	while (former && former !== earlier) {
		former = factsOf(former).derivedFrom;
	}
	return former !== undefined;
}

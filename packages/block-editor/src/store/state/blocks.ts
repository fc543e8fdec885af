/*
 * Keeps the blocks of the post as an immutable tree and computes the next tree for an action.
 * `blocks` hands the action to `change`, which lets `changeTree` pick the operation, then lets
 * `trackPersistence` decide about the undo step, and settles the ignored flag last. Insertions,
 * updates, moves and removals open a `BlockTreeDraft` on the state, edit it and commit it.
 * Returning the very same state object is how an operation reports that nothing changed: the later
 * steps compare by identity, so a needless copy would count as a change.
 */
import { type Block, changeAttributes, flattenBlocks } from '@veltrane/blocks';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { moveTo } from '../list';
import type { Action } from './actions';
import {
	type Attributes,
	type BlockTree,
	BlockTreeDraft,
	ROOT,
	buildBlockTree,
	copyRecord,
} from './block-tree';

/**
 * Decides whether a change becomes an undo step of its own. Unlike the state around it, this object is
 * changed in place, as it is no part of the post's content.
 */
interface PersistenceTracker {
	/**
	 * While this is true or false, it overrides the other two fields, which then stay untouched.
	 * Undefined hands the decision back to them.
	 */
	forced: boolean | undefined;
	/**
	 * The last action that changed the blocks. An action that sets the same attributes again continues its
	 * undo step.
	 */
	lastCounted: Action | undefined;
	/**
	 * Used up by the next action that gets past the check of `forced`, even if that action leaves
	 * the blocks alone.
	 */
	isNextNotPersistent: boolean;
}

export interface BlocksState extends BlockTree {
	/** Whether the last change becomes an undo step of its own. */
	readonly isPersistentChange: boolean;
	/** Whether the last change came from the action `RECEIVE_BLOCKS`, which isn't reported as an edit. */
	readonly isIgnoredChange: boolean;
	/**
	 * Each store has its own tracker, so that the store of a preview can't affect the undo steps of the post.
	 */
	readonly tracker: PersistenceTracker;
}

/**
 * A function and not a shared constant, because the tracker is changed in place: two stores
 * starting from one object would disturb each other's undo steps.
 */
const createBlocksState = (): BlocksState => ({
	...buildBlockTree([]),
	isPersistentChange: true,
	isIgnoredChange: false,
	tracker: { forced: undefined, lastCounted: undefined, isNextNotPersistent: false },
});

/** Whether both objects have the same keys in the same order. */
export function hasSameKeys(a: object, b: object): boolean {
	return isShallowEqual(Object.keys(a), Object.keys(b));
}

/** Whether an action sets the same attributes as the previous one, as typing does. */
export function isUpdatingSameBlockAttribute(action: Action, lastAction?: Action): boolean {
	// The values aren't compared. Setting `content` to "a" and then to "ab" on the same block is
	// one run of typing, while setting `level` after `content`, or `content` on another block,
	// ends the run.
	return (
		action.type === 'UPDATE_BLOCK_ATTRIBUTES' &&
		lastAction?.type === 'UPDATE_BLOCK_ATTRIBUTES' &&
		isShallowEqual(action.clientIds, lastAction.clientIds) &&
		hasSameKeys(action.attributes, lastAction.attributes)
	);
}

/**
 * Any falsy id stands for the top level of the post, so that callers can pass on an optional root
 * id as it is.
 */
const containerOf = (rootClientId: string | null | undefined): string => rootClientId || ROOT;

function insertBlocks(
	state: BlockTree,
	blocks: readonly Block[],
	rootClientId: string | null | undefined,
	index?: number,
): BlockTree {
	const draft = new BlockTreeDraft(state);
	const container = containerOf(rootClientId);
	if (blocks.length === 0 || !draft.holds(container)) {
		return state;
	}
	const count = draft.childrenOf(container).length;
	// An index past the end is cut to the end: with 3 children, 10 becomes 3. A missing index
	// appends, while 0 is kept, as `??` replaces just null and undefined.
	draft.insert(blocks, container, Math.min(index ?? count, count));
	return draft.commit();
}

const blockOf = ({ tree }: BlockTree, clientId: string) => tree.get(clientId) as Block;

function updateAttributes(
	state: BlockTree,
	clientIds: readonly string[],
	valuesOf: (clientId: string) => Attributes | undefined,
): BlockTree {
	const draft = new BlockTreeDraft(state);
	for (const clientId of clientIds) {
		const current = state.attributes.get(clientId);
		const values = valuesOf(clientId);
		if (current === undefined || !values) {
			continue;
		}
		// Keys whose value is identical are left out, so a block that would get what it has
		// already isn't renewed. With `{ content: 'a', level: 2 }` present, an update to `{
		// content: 'b', level: 2 }` passes on just `content`. The comparison is by identity, so an
		// equal but newly built object counts as changed.
		const changed = Object.keys(values).filter((key) => values[key] !== current[key]);
		if (changed.length > 0) {
			const changes = Object.fromEntries(changed.map((key) => [key, values[key]]));
			draft.attributes.set(clientId, changeAttributes(blockOf(state, clientId), changes));
			draft.renewNode(clientId);
		}
	}
	return draft.commit();
}

function updateBlock(state: BlockTree, clientId: string, updates: Partial<Block>): BlockTree {
	const record = state.byClientId.get(clientId);
	if (record === undefined) {
		return state;
	}
	// Inner blocks in the updates are dropped on purpose here, as the tree keeps children in lists
	// of its own. `replaceInnerBlocks` is the way to change them.
	const { attributes, innerBlocks: _innerBlocks, ...fields } = updates;
	const draft = new BlockTreeDraft(state);
	// Stays undefined if the updates hold nothing but attributes or inner blocks. The block's
	// record is then left as it is.
	const next = Object.keys(fields).length > 0 ? { ...copyRecord(record), ...fields } : undefined;
	if (next) {
		draft.byClientId.set(clientId, next);
	}
	if (attributes) {
		draft.attributes.set(clientId, changeAttributes(blockOf(state, clientId), attributes));
	}
	if (next || attributes) {
		draft.renewNode(clientId, next);
	}
	return draft.commit();
}

/**
 * Returns those of the new blocks that are controlled containers already. They keep their present inner
 * blocks.
 */
function findKept(state: BlockTree, blocks: readonly Block[]): ReadonlySet<string> {
	const kept = new Set<string>();
	if (Object.keys(state.controlledInnerBlocks).length > 0) {
		for (const { clientId } of flattenBlocks(blocks)) {
			// The flag can also be stored as false, for a container that stopped being controlled,
			// so having an entry isn't enough.
			if (state.controlledInnerBlocks[clientId] && state.byClientId.has(clientId)) {
				kept.add(clientId);
			}
		}
	}
	return kept;
}

function replaceBlocks(
	state: BlockTree,
	clientIds: readonly string[],
	blocks: readonly Block[],
): BlockTree {
	// Ids that the tree doesn't hold are ignored. The first one that is held decides where the new
	// blocks go, even if it isn't the topmost.
	const held = clientIds.filter((clientId) => state.byClientId.has(clientId));
	const first = held[0];
	if (first === undefined) {
		return state;
	}
	const draft = new BlockTreeDraft(state);
	const container = state.parents.get(first) ?? ROOT;
	// Must be read before `unlist`, which takes the block out of its container's list.
	const place = draft.placeOf(first);
	const isBeforeFirst = (clientId: string) =>
		state.parents.get(clientId) === container && draft.placeOf(clientId) < place;
	// The insertion happens after the old blocks have left the list, so those that stood before
	// the first one are subtracted. Replacing `[c, a]` in `[a, b, c, d]` gives place 2 minus 1,
	// which is index 1 in the remaining `[b, d]`. The set keeps an id that is given twice from
	// being subtracted twice.
	const index = place - new Set(held.filter(isBeforeFirst)).size;
	const kept = findKept(state, blocks);
	draft.unlist(held);
	// `drop` and `insert` get the same set of kept containers. Both must know them, or the inner
	// blocks of a controlled container would be lost or overwritten when it is replaced by itself.
	draft.drop(held, kept);
	if (blocks.length > 0) {
		draft.insert(blocks, container, index, kept);
	}
	return draft.commit();
}

function replaceInnerBlocks(
	state: BlockTree,
	container: string,
	blocks: readonly Block[],
): BlockTree {
	const draft = new BlockTreeDraft(state);
	// Read before the list is emptied, since these are the blocks to drop afterwards.
	const children = draft.childrenOf(container);
	if (!draft.holds(container) || (children.length === 0 && blocks.length === 0)) {
		return state;
	}
	const kept = findKept(state, blocks);
	draft.changeList(container, () => []);
	draft.drop(children, kept);
	if (blocks.length > 0) {
		draft.insert(blocks, container, 0, kept);
	}
	return draft.commit();
}

function removeBlocks(state: BlockTree, clientIds: readonly string[]): BlockTree {
	const draft = new BlockTreeDraft(state);
	draft.unlist(clientIds);
	draft.drop(clientIds.filter((clientId) => state.byClientId.has(clientId)));
	return draft.commit();
}

/** Moves adjacent siblings, which are given in their order. */
function moveBlocks(
	state: BlockTree,
	clientIds: readonly string[],
	from: string,
	to: string,
	index?: number,
): BlockTree {
	const draft = new BlockTreeDraft(state);
	const first = clientIds[0];
	// Only the parent of the first block is checked. That the others are its neighbours is up to
	// the caller.
	if (first === undefined || state.parents.get(first) !== from || !draft.holds(to)) {
		return state;
	}
	const count = draft.childrenOf(to).length;
	// The target counts places in the list without the moved blocks.
	const target = index ?? count;
	if (from === to) {
		const place = draft.placeOf(first);
		// The last place that a run can take is the count minus its length. Moving `[c, d]` within
		// `[a, b, c, d]` to index 4 gives min(4, 2) = 2, where the run starts already, so nothing
		// changes.
		if (place === Math.min(target, count - clientIds.length)) {
			return state;
		}
		draft.changeList(from, (list) => moveTo(list, place, target, clientIds.length));
	} else {
		draft.unlist(clientIds);
		draft.place(clientIds, to, target);
	}
	return draft.commit();
}

function moveByOne(
	state: BlockTree,
	clientIds: readonly string[],
	container: string,
	step: 1 | -1,
): BlockTree {
	const list = state.order.get(container) ?? [];
	// A run moves as a whole, so going up is limited by its first block and going down by its last
	// one.
	const isAtEdge =
		step === -1 ? clientIds[0] === list[0] : clientIds.at(-1) === list[list.length - 1];
	const first = clientIds[0];
	if (first === undefined || isAtEdge) {
		return state;
	}
	const place = new BlockTreeDraft(state).placeOf(first);
	// One step is enough whatever the length of the run, as the target ignores the moved blocks:
	// moving `[a, b]` down in `[a, b, c]` goes from place 0 to 1 and gives `[c, a, b]`.
	return moveBlocks(state, clientIds, container, container, place + step);
}

function pointSyncedPatternsTo(state: BlockTree, id: unknown, updatedId: unknown): BlockTree {
	if (id === updatedId) {
		return state;
	}
	// The reference is compared strictly, so the number 5 doesn't match the string "5".
	const pointing = [...state.byClientId.keys()].filter(
		(clientId) =>
			state.byClientId.get(clientId)?.name === 'core/block' &&
			state.attributes.get(clientId)?.ref === id,
	);
	return updateAttributes(state, pointing, () => ({ ref: updatedId }));
}

function changeTree(state: BlocksState, action: Action): BlockTree {
	switch (action.type) {
		case 'RESET_BLOCKS':
			// Spreading the old state first carries over the flags and the tracker, which a newly
			// built tree lacks.
			return { ...state, ...buildBlockTree(action.blocks) };
		case 'RECEIVE_BLOCKS':
			return insertBlocks(state, action.blocks, ROOT);
		case 'INSERT_BLOCKS':
			return insertBlocks(state, action.blocks, action.rootClientId, action.index);
		case 'UPDATE_BLOCK':
			return updateBlock(state, action.clientId, action.updates);
		case 'UPDATE_BLOCK_ATTRIBUTES':
			return updateAttributes(state, action.clientIds, (clientId) =>
				action.uniqueByBlock
					? (action.attributes[clientId] as Attributes | undefined)
					: action.attributes,
			);
		case 'REPLACE_BLOCKS':
			return replaceBlocks(state, action.clientIds, action.blocks);
		case 'REPLACE_INNER_BLOCKS':
			return replaceInnerBlocks(state, containerOf(action.rootClientId), action.blocks);
		case 'REMOVE_BLOCKS':
			return removeBlocks(state, action.clientIds);
		case 'MOVE_BLOCKS_TO_POSITION':
			return moveBlocks(
				state,
				action.clientIds,
				containerOf(action.fromRootClientId),
				containerOf(action.toRootClientId),
				action.index,
			);
		case 'MOVE_BLOCKS_UP':
			return moveByOne(state, action.clientIds, containerOf(action.rootClientId), -1);
		case 'MOVE_BLOCKS_DOWN':
			return moveByOne(state, action.clientIds, containerOf(action.rootClientId), 1);
		case 'SET_HAS_CONTROLLED_INNER_BLOCKS':
			return {
				...state,
				controlledInnerBlocks: {
					...state.controlledInnerBlocks,
					[action.clientId]: action.hasControlledInnerBlocks,
				},
			};
		case 'SAVE_REUSABLE_BLOCK_SUCCESS':
			return pointSyncedPatternsTo(state, action.id, action.updatedId);
		default:
			return state;
	}
}

function trackPersistence(state: BlocksState, next: BlocksState, action: Action): BlocksState {
	const { tracker } = state;
	if (action.type === 'SET_EXPLICIT_PERSISTENT') {
		tracker.forced = action.isPersistentChange;
	}
	// Returns before the other fields of the tracker are touched. The state is copied just if its
	// flag differs, so that an action without effect still returns the same object.
	if (tracker.forced !== undefined) {
		return next.isPersistentChange === tracker.forced
			? next
			: { ...next, isPersistentChange: tracker.forced };
	}
	const wasNextNotPersistent = tracker.isNextNotPersistent;
	// Forcing actions get a new state object even if the tree is the same, since the flag itself
	// is the news.
	const isForcing = action.type === 'MARK_LAST_CHANGE_AS_PERSISTENT' || wasNextNotPersistent;
	tracker.isNextNotPersistent = action.type === 'MARK_NEXT_CHANGE_AS_NOT_PERSISTENT';
	if (next === state && !isForcing) {
		return state;
	}
	// A pending "not persistent" mark wins over `MARK_LAST_CHANGE_AS_PERSISTENT`, should both meet
	// in one action.
	const isPersistentChange = isForcing
		? !wasNextNotPersistent
		: !isUpdatingSameBlockAttribute(action, tracker.lastCounted);
	// Forcing actions are remembered too. After `MARK_LAST_CHANGE_AS_PERSISTENT`, another update
	// of the same attribute therefore starts a new undo step.
	tracker.lastCounted = action;
	return { ...next, isPersistentChange };
}

function change(state: BlocksState, action: Action): BlocksState {
	// The cast relies on `changeTree` passing on the tracker and the flags, as the next action
	// reads them from the result.
	const changed = changeTree(state, action) as BlocksState;
	const next = trackPersistence(state, changed, action);
	const isIgnoredChange = action.type === 'RECEIVE_BLOCKS';
	return next === state || next.isIgnoredChange === isIgnoredChange
		? next
		: { ...next, isIgnoredChange };
}

/** Reduces the blocks of the post. Returns the same state for an action that changes nothing. */
export function blocks(state: BlocksState = createBlocksState(), action: Action): BlocksState {
	if (action.type !== 'SET_HAS_CONTROLLED_INNER_BLOCKS') {
		return change(state, action);
	}
	// A container that becomes controlled, or stops being so, is emptied first. The caller that dispatches
	// this action supplies the new inner blocks afterwards.
	const emptied = change(state, {
		type: 'REPLACE_INNER_BLOCKS',
		rootClientId: action.clientId,
		blocks: [],
	});
	return change(emptied, action);
}

import { type Block, copyBlocks, flattenBlocks } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import { factsOf, isDerivedFrom } from '../store/list-facts';
import type { Dispatch } from '../store/actions/thunk';
import type { BlockSelection } from '../store/state/types';
import { followSelection } from './follow-text';

export interface HandOverOptions {
	selection: BlockSelection;
	/** Whether the change follows automatically from other changes, so that it must add no undo step. */
	undoIgnore?: boolean;
}

type HandOver = (blocks: Block[], options: HandOverOptions) => void;

/**
 * A list of blocks that is stored outside the block editor, for example in a post's record, and the functions
 * that receive its changes.
 */
export interface BlocksOwner {
	value: Block[];
	/** The selection that belongs to `value`. */
	selection?: BlockSelection;
	/**
	 * Receives a change that ends an undo step. If it gets `value` itself, it ends the step to which
	 * `onInput` has added changes.
	 */
	onChange: HandOver;
	/** Receives a change that may be followed by more of its kind, such as a typed letter. */
	onInput?: HandOver;
}

/** Returns the part of a block's id that all copies of the block have in common. */
const rootOf = (clientId: string): string => clientId.split('_')[0]!;

/**
 * Returns copies of the owner's blocks. If there was a copy of a block before, the new one gets its id, so
 * that the caret stays in the text.
 */
function copyOver(value: readonly Block[], was: readonly Block[]): Block[] {
	const names = new Map(flattenBlocks(was).map(({ clientId }) => [rootOf(clientId), clientId]));
	const roots = flattenBlocks(value).map(({ clientId }) => rootOf(clientId));
	const copies = copyBlocks(value);
	flattenBlocks(copies).forEach((copy, index) => {
		const root = roots[index]!;
		copy.clientId = names.get(root) ?? `${root}_${copy.clientId}`;
		names.delete(root);
	});
	return copies;
}

/**
 * Keeps a list of blocks in the store and the owner's list the same. The list contains the blocks of a
 * container or, without a `clientId`, those of the whole post. Lists are compared by identity only, so a key
 * stroke costs the same in a post of any length.
 */
export class BlocksSync {
	/**
	 * Counts the lists that were given to the owner. After each of them, any list that the owner had before
	 * is outdated.
	 */
	handOvers = 0;
	private owner!: BlocksOwner;
	private received: { value: Block[]; at: number } | undefined;
	private shown: readonly Block[] = [];
	/** Whether the owner has received the last change, but not yet that the change ends an undo step. */
	private isOpen = false;
	/** Whether the user has changed the blocks that came from the owner. */
	private isTouched = false;

	constructor(
		private readonly registry: Registry,
		private readonly clientId: string | undefined,
	) {}

	/** Receives the owner's present list. If the store has another list, it is replaced. */
	receive(owner: BlocksOwner): void {
		this.owner = owner;
		const { value } = owner;
		const isKnown = this.received?.value === value && this.received.at === this.handOvers;
		this.received = { value, at: this.handOvers };
		if (this.isHeld() && (isKnown || this.isShowing(value))) {
			return;
		}
		this.registry.batch(() => {
			this.load();
			this.shown = this.read();
			this.isOpen = false;
			this.isTouched = Boolean(factsOf(value).isEdited);
		});
	}

	/** Gives every change in the store to the owner, until the returned function is called. */
	follow(): () => void {
		this.shown = this.read();
		return this.registry.subscribe(() => this.check(), store);
	}

	private isShowing(value: Block[]): boolean {
		const blocks = this.read();
		return blocks === value || factsOf(blocks).original === value;
	}

	private read(): readonly Block[] {
		return this.registry.select(store).getBlocks(this.clientId);
	}

	private readSelection(): BlockSelection {
		const { getSelectionStart, getSelectionEnd } = this.registry.select(store);
		return { selectionStart: getSelectionStart(), selectionEnd: getSelectionEnd() };
	}

	/**
	 * Whether the container still has the owner's blocks. If the post around it was reset, the container has
	 * lost them.
	 */
	private isHeld(): boolean {
		return (
			this.clientId === undefined ||
			this.registry.select(store).areInnerBlocksControlled(this.clientId)
		);
	}

	private load(): void {
		const { value } = this.owner;
		const { clientId } = this;
		const dispatch = unlock<Dispatch>(this.registry.dispatch(store));
		if (clientId === undefined) {
			// When a list is first shown, views may complete its blocks, but they do that only once. So if
			// undo brings the list back, the completed one is loaded.
			const blocks = factsOf(value).filledIn ?? value;
			const known = factsOf(blocks).selection ?? this.owner.selection;
			const { clientId: block, attributeKey: text } = known?.selectionStart ?? {};
			const selection = known && (block || text) ? known : this.readSelection();
			const was = this.read();
			dispatch.resetBlocks(blocks);
			const { getBlock } = this.registry.select(store);
			const { selectionStart, selectionEnd } = selection;
			// The selection that is stored with a list fits its texts. Any other selection has to follow the
			// text that was changed.
			const [start, end] =
				selection === known
					? [selectionStart, selectionEnd].map(
							(edge) => (!edge.clientId || getBlock(edge.clientId)) && edge,
						)
					: followSelection(selectionStart, selectionEnd, was, blocks);
			if (start && end) {
				dispatch.resetSelection(start, end);
			}
			return;
		}
		const was = this.read();
		const { selectionStart, selectionEnd } = this.readSelection();
		dispatch.syncDerivedUpdates(() => {
			dispatch.setHasControlledInnerBlocks(clientId, true);
			// The container gets copies of the blocks. The same record can be shown in several places, but
			// the store can have each block only once.
			dispatch.replaceInnerBlocks(clientId, copyOver(value, was));
		});
		const now = this.read();
		const facts = factsOf(now);
		facts.original = value;
		// The new list depends on the owner's list alone. A reference to the former copies would only keep
		// them in memory.
		delete facts.derivedFrom;
		// If the caret was in one of the replaced blocks, it moves to the same words in the new ones. If
		// these words are gone, the container is selected.
		if (flattenBlocks(was).some((block) => block.clientId === selectionStart.clientId)) {
			const [start, end] = followSelection(selectionStart, selectionEnd, was, now);
			if (start && end) dispatch.resetSelection(start, end);
			else dispatch.resetSelection({ clientId }, { clientId });
		}
	}

	private check(): void {
		const select = this.registry.select(store);
		if (this.clientId !== undefined && select.getBlockName(this.clientId) === null) {
			return;
		}
		if (!this.isHeld()) {
			this.receive(this.owner);
			return;
		}
		const blocks = this.read() as Block[];
		const selection = this.readSelection();
		// If nothing is selected, the list keeps its last selection, so that undo and redo lead back to where
		// the user wrote last.
		if (Object.keys(selection.selectionStart).length > 0) factsOf(blocks).selection = selection;
		const isPersistent = select.isLastBlockChangePersistent();
		const isClosed = this.isOpen && isPersistent;
		if (blocks === this.shown && !isClosed) {
			return;
		}
		const isReceived = blocks !== this.shown && select.__unstableIsLastBlockChangeIgnored();
		const isDerived = isDerivedFrom(blocks, this.shown);
		this.shown = blocks;
		if (isReceived) {
			return;
		}
		if (isDerived && !this.isTouched && !factsOf(blocks).isNewsForHost) {
			// Opening a post must not change it. So what views have completed in its blocks stays here, and
			// reaches the owner together with the user's first change.
			factsOf(this.owner.value).filledIn = blocks;
			return;
		}
		this.isOpen = !isPersistent;
		this.isTouched = true;
		factsOf(blocks).isEdited = true;
		this.handOvers++;
		const { onChange, onInput = onChange } = this.owner;
		const handOver = isPersistent ? onChange : onInput;
		handOver(blocks, { selection, ...(isDerived && { undoIgnore: true }) });
	}
}

import { type Block, copyBlocks, flattenBlocks } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import { factsOf, isDerivedFrom } from '../store/list-facts';
import type { Dispatch } from '../store/actions/thunk';
import type { BlockSelection } from '../store/state/types';
import { followText } from './follow-text';

export interface HandOverOptions {
	selection: BlockSelection;
	/** The change follows from others and is no step of its own for undo. */
	undoIgnore?: boolean;
}

type HandOver = (blocks: Block[], options: HandOverOptions) => void;

/** Who keeps a list of blocks for good, outside the store in which it is edited. */
export interface BlocksOwner {
	value: Block[];
	/** The selection that belongs to `value`. */
	selection?: BlockSelection;
	/** Takes a change that undo stops at; given `value` itself, closes the changes taken by `onInput`. */
	onChange: HandOver;
	/** Takes a change that more of its kind may follow, as while somebody types. */
	onInput?: HandOver;
}

/** What a block is called in all places where its record shows. */
const rootOf = (clientId: string): string => clientId.split('_')[0]!;

/** Copies of the owner's blocks. One that was here before keeps its name, and so the caret its text. */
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
 * Keeps the blocks of a container, or of the whole post without one, the same in the store and at their
 * owner. Lists are told apart by identity alone, so a key stroke costs the same in a post of any length.
 */
export class BlocksSync {
	/** Grows with each list handed over: what the owner had before that is out of date. */
	handOvers = 0;
	private owner!: BlocksOwner;
	private received: { value: Block[]; at: number } | undefined;
	private shown: readonly Block[] = [];
	/** The owner was told of the last change, but not that it closes an undo step. */
	private isOpen = false;
	/** Somebody has changed the blocks since the owner gave them. */
	private isTouched = false;

	constructor(
		private readonly registry: Registry,
		private readonly clientId: string | undefined,
	) {}

	/** Takes what the owner has now; a list that isn't shown yet takes the place of the one in the store. */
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

	/** Hands every change in the store to the owner, until the returned function is called. */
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

	/** A container that was reset with the post around it holds nothing of its owner's any more. */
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
			// After undo, the list as views have completed it already: they do that only once.
			const blocks = factsOf(value).filledIn ?? value;
			const known = factsOf(blocks).selection ?? this.owner.selection;
			const { clientId: block, attributeKey: text } = known?.selectionStart ?? {};
			const selection = known && (block || text) ? known : this.readSelection();
			const was = this.read();
			dispatch.resetBlocks(blocks);
			const { getBlock } = this.registry.select(store);
			const [start, end] = [selection.selectionStart, selection.selectionEnd].map((edge) =>
				// A known one was made in these very texts.
				selection === known
					? (!edge.clientId || getBlock(edge.clientId)) && edge
					: followText(edge, was, blocks),
			);
			if (start && end) {
				dispatch.resetSelection(start, end);
			}
			return;
		}
		const was = this.read();
		const { selectionStart, selectionEnd } = this.readSelection();
		dispatch.syncDerivedUpdates(() => {
			dispatch.setHasControlledInnerBlocks(clientId, true);
			// One record can show in several places, and a block has but one place in the store.
			dispatch.replaceInnerBlocks(clientId, copyOver(value, was));
		});
		const now = this.read();
		const facts = factsOf(now);
		facts.original = value;
		// It follows from the owner's list alone, and would keep all copies that stood here before.
		delete facts.derivedFrom;
		// Whoever writes in there goes on at the same words, or else has the container.
		if (flattenBlocks(was).some((block) => block.clientId === selectionStart.clientId)) {
			const start = followText(selectionStart, was, now);
			const end = followText(selectionEnd, was, now);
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
		// Where nothing is selected any more, undo and redo lead back to where somebody wrote last.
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
			// A post isn't changed by being opened: this goes along with the first real change.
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

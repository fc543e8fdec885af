import { type Block, flattenBlocks } from '@veltrane/blocks';
import { insertAt, removeAt } from '../list';
import { MapDraft, type Restore, VersionedMap } from './versioned-map';

export type Attributes = Record<string, unknown>;

/** A block without its attributes and inner blocks. */
export type BlockRecord = Omit<Block, 'attributes' | 'innerBlocks'>;

/** The id that stands for the post itself as a container. */
export const ROOT = '';

/** An entry of `tree`: a complete block, or only the `innerBlocks` of the post or of a controlled container. */
export type TreeNode = Pick<Block, 'innerBlocks'> & Partial<Block>;

export interface BlockTree {
	/**
	 * For a block that was never changed, the record is the block itself: copying each block would make long
	 * posts slow to open.
	 */
	readonly byClientId: VersionedMap<BlockRecord>;
	readonly attributes: VersionedMap<Attributes>;
	readonly order: VersionedMap<readonly string[]>;
	readonly parents: VersionedMap<string>;
	readonly controlledInnerBlocks: Readonly<Record<string, boolean>>;
	readonly tree: VersionedMap<TreeNode>;
	/**
	 * The index at which each block was last found among its siblings. It is only a starting point for a
	 * search, so all versions of the tree share it.
	 */
	readonly places: Map<string, number>;
}

const restoreChildren: Restore<TreeNode> = (node, before) => ({
	...node,
	innerBlocks: node.innerBlocks.map(({ clientId }) => before(clientId) as Block),
});

export const controlledKey = (clientId: string): string => `controlled||${clientId}`;

/**
 * Returns the index of `clientId` in its container's list, or -1. The search starts at the block's last known
 * index, so it takes only as long as the distance that the block has moved since.
 */
export function findPlace(
	list: readonly string[],
	clientId: string,
	places: Map<string, number>,
): number {
	const guess = Math.min(places.get(clientId) ?? 0, list.length);
	for (let below = guess, above = guess + 1; below >= 0 || above < list.length; below--, above++) {
		const place = list[below] === clientId ? below : list[above] === clientId ? above : -1;
		if (place !== -1) {
			if (place !== guess) {
				places.set(clientId, place);
			}
			return place;
		}
	}
	return -1;
}

/** Records the inner blocks as children of their container, and returns their ids. */
function enlist(
	innerBlocks: readonly Block[],
	container: string,
	parents: { set(clientId: string, container: string): void },
	places: Map<string, number>,
): string[] {
	return innerBlocks.map(({ clientId }, place) => {
		parents.set(clientId, container);
		places.set(clientId, place);
		return clientId;
	});
}

/** Builds the tree of a whole post, without reusing anything of an earlier tree. */
export function buildBlockTree(blocks: readonly Block[]): BlockTree {
	const byClientId = new Map<string, BlockRecord>();
	const attributes = new Map<string, Attributes>();
	const order = new Map<string, readonly string[]>();
	const parents = new Map<string, string>();
	const places = new Map<string, number>();
	const tree = new Map<string, TreeNode>([[ROOT, { innerBlocks: blocks as Block[] }]]);
	order.set(ROOT, enlist(blocks, ROOT, parents, places));
	for (const block of flattenBlocks(blocks)) {
		const { clientId } = block;
		byClientId.set(clientId, block);
		attributes.set(clientId, block.attributes as Attributes);
		order.set(clientId, enlist(block.innerBlocks, clientId, parents, places));
		tree.set(clientId, block);
	}
	return {
		byClientId: new VersionedMap(byClientId),
		attributes: new VersionedMap(attributes),
		order: new VersionedMap(order),
		parents: new VersionedMap(parents),
		controlledInnerBlocks: {},
		tree: new VersionedMap(tree),
		places,
	};
}

/** Copies a record without the attributes and inner blocks that an unchanged block still has. */
export function copyRecord(held: BlockRecord): BlockRecord {
	const { attributes: _attributes, innerBlocks: _innerBlocks, ...record } = held as Block;
	return record;
}

/**
 * A change to the block tree. The flat maps are the source of truth. In the derived `tree`, only the changed
 * blocks and their ancestors get new objects; all others keep theirs.
 */
export class BlockTreeDraft {
	readonly byClientId: MapDraft<BlockRecord>;
	readonly attributes: MapDraft<Attributes>;
	readonly order: MapDraft<readonly string[]>;
	readonly parents: MapDraft<string>;
	readonly tree: MapDraft<TreeNode>;
	/**
	 * For each container, the children that have a new node which the container's own node doesn't contain
	 * yet.
	 */
	private readonly renewedChildren = new Map<string, Set<string>>();
	/**
	 * The controlled containers that were removed. If one comes back, its record supplies the inner blocks
	 * again.
	 */
	private readonly released = new Set<string>();

	constructor(private readonly base: BlockTree) {
		this.byClientId = new MapDraft(base.byClientId);
		this.attributes = new MapDraft(base.attributes);
		this.order = new MapDraft(base.order);
		this.parents = new MapDraft(base.parents);
		this.tree = new MapDraft(base.tree);
	}

	private isControlled(clientId: string): boolean {
		return this.base.controlledInnerBlocks[clientId] === true && !this.released.has(clientId);
	}

	/**
	 * Returns the key of the node that holds a container's inner blocks. A controlled container has a
	 * separate node for them, apart from the surrounding tree.
	 */
	private listKey(container: string): string {
		return this.isControlled(container) ? controlledKey(container) : container;
	}

	holds(container: string): boolean {
		return container === ROOT || this.byClientId.get(container) !== undefined;
	}

	childrenOf(container: string): readonly string[] {
		return this.order.get(container) ?? [];
	}

	placeOf(clientId: string): number {
		const container = this.parents.get(clientId);
		return container === undefined
			? -1
			: findPlace(this.childrenOf(container), clientId, this.base.places);
	}

	/**
	 * Inserts blocks with all their descendants at `index` of a container. `kept` names the controlled
	 * containers among them that keep their present inner blocks.
	 */
	insert(blocks: readonly Block[], container: string, index: number, kept?: ReadonlySet<string>) {
		const added = flattenBlocks(blocks);
		const standing = added
			.map(({ clientId }) => clientId)
			.filter((clientId) => this.byClientId.get(clientId));
		if (standing.length > 0) {
			// A block can be in one place only, so a block that is inserted again is removed from its former
			// place.
			this.unlist(standing);
			this.drop(standing, kept);
		}
		for (const block of added) {
			const { clientId, innerBlocks } = block;
			this.byClientId.set(clientId, block);
			this.attributes.set(clientId, block.attributes as Attributes);
			// The block object itself becomes the node, so that caches that use the object as their key still
			// work.
			this.tree.set(clientId, block);
			if (!kept?.has(clientId)) {
				this.order.set(clientId, enlist(innerBlocks, clientId, this.parents, this.base.places));
			}
		}
		this.place(
			blocks.map((block) => block.clientId),
			container,
			index,
		);
	}

	/** Puts known blocks that are in no container at `index` of a container. */
	place(clientIds: readonly string[], container: string, index: number): void {
		clientIds.forEach((clientId, offset) => {
			this.parents.set(clientId, container);
			this.base.places.set(clientId, index + offset);
		});
		const nodes = clientIds.map((clientId) => this.tree.get(clientId));
		this.changeList(container, (list, added) => insertAt(list, added, index), [clientIds, nodes]);
	}

	/** Removes blocks from the lists of their containers. The blocks' data is kept. */
	unlist(clientIds: readonly string[]): void {
		const places = new Map<string, Set<number>>();
		for (const clientId of clientIds) {
			const place = this.placeOf(clientId);
			if (place !== -1) {
				const container = this.parents.get(clientId)!;
				const taken = places.get(container);
				if (taken === undefined) {
					places.set(container, new Set([place]));
				} else {
					taken.add(place);
				}
			}
		}
		for (const [container, taken] of places) {
			this.changeList(container, (list) => removeAt(list, taken));
		}
	}

	/**
	 * Deletes the data of blocks and their descendants, except for what is inside the controlled containers
	 * `kept`.
	 */
	drop(clientIds: readonly string[], kept?: ReadonlySet<string>): void {
		const dropped = clientIds.slice();
		for (let index = 0; index < dropped.length; index++) {
			const clientId = dropped[index]!;
			if (kept?.has(clientId)) {
				continue;
			}
			for (const child of this.childrenOf(clientId)) {
				dropped.push(child);
			}
			if (this.isControlled(clientId)) {
				this.released.add(clientId);
			}
			this.byClientId.delete(clientId);
			this.attributes.delete(clientId);
			this.order.delete(clientId);
			this.parents.delete(clientId);
			this.tree.delete(clientId);
			this.tree.delete(controlledKey(clientId));
			this.base.places.delete(clientId);
		}
	}

	/** Applies the same change to a container's list of client ids and to its list of nodes. */
	changeList(
		container: string,
		change: <T>(list: readonly T[], added: readonly T[]) => readonly T[],
		[clientIds, nodes]: [readonly string[], readonly unknown[]] = [[], []],
	): void {
		const key = this.listKey(container);
		const node = this.tree.get(key);
		this.order.set(container, change(this.childrenOf(container), clientIds));
		this.tree.set(key, {
			...node,
			innerBlocks: change<unknown>(node?.innerBlocks ?? [], nodes) as Block[],
		});
		if (key === container) {
			this.markRenewed(container);
		}
	}

	/** Updates a block's node with its current data, and marks its ancestors for renewal. */
	renewNode(clientId: string, record?: BlockRecord): void {
		this.tree.set(clientId, {
			...this.tree.get(clientId)!,
			...record,
			attributes: this.attributes.get(clientId) as Block['attributes'],
		});
		this.markRenewed(clientId);
	}

	private markRenewed(clientId: string): void {
		let child = clientId;
		while (child !== ROOT) {
			const container = this.parents.get(child);
			if (container === undefined) {
				return;
			}
			const siblings = this.renewedChildren.get(container);
			if (siblings !== undefined) {
				siblings.add(child);
				return;
			}
			this.renewedChildren.set(container, new Set([child]));
			if (this.isControlled(container)) {
				return;
			}
			child = container;
		}
	}

	/** Returns the changed tree, or the same tree if nothing was changed. */
	commit(): BlockTree {
		this.renewContainers();
		const next = {
			byClientId: this.byClientId.commit(),
			attributes: this.attributes.commit(),
			order: this.order.commit(),
			parents: this.parents.commit(),
			tree: this.tree.commit(),
		};
		const { base } = this;
		const isSame =
			next.byClientId === base.byClientId &&
			next.attributes === base.attributes &&
			next.order === base.order &&
			next.parents === base.parents &&
			next.tree === base.tree;
		if (isSame) {
			return base;
		}
		const controlledInnerBlocks =
			this.released.size > 0
				? Object.fromEntries(
						Object.entries(base.controlledInnerBlocks).filter(([id]) => !this.released.has(id)),
					)
				: base.controlledInnerBlocks;
		return { ...base, ...next, controlledInnerBlocks };
	}

	private renewContainers(): void {
		// All containers are copied before any is filled, as one of them may be a renewed child of another.
		const containers = [...this.renewedChildren].filter(([container]) => this.holds(container));
		const copies = containers.map(([container, children]) => {
			const key = this.listKey(container);
			const node = this.tree.get(key);
			const innerBlocks = (node?.innerBlocks ?? []).slice();
			this.tree.set(key, { ...node, innerBlocks }, restoreChildren);
			return { container, children, innerBlocks };
		});
		for (const { container, children, innerBlocks } of copies) {
			const list = this.order.get(container) ?? [];
			for (const child of children) {
				const place = findPlace(list, child, this.base.places);
				if (place !== -1) {
					innerBlocks[place] = this.tree.get(child) as Block;
				}
			}
		}
	}
}

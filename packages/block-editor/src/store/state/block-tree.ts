import { type Block, flattenBlocks } from '@veltrane/blocks';
import { insertAt, removeAt } from '../list';
import { MapDraft, type Restore, VersionedMap } from './versioned-map';

export type Attributes = Record<string, unknown>;

/** A block without its attributes and inner blocks. */
export type BlockRecord = Omit<Block, 'attributes' | 'innerBlocks'>;

/** The top level of the post, as a container. */
export const ROOT = '';

/** An entry of the derived tree: a whole block, or only the `innerBlocks` of the root or a controlled container. */
export type TreeNode = Pick<Block, 'innerBlocks'> & Partial<Block>;

export interface BlockTree {
	/** Of a block that was never changed, the block itself: to copy each would take a long post too long. */
	readonly byClientId: VersionedMap<BlockRecord>;
	readonly attributes: VersionedMap<Attributes>;
	readonly order: VersionedMap<readonly string[]>;
	readonly parents: VersionedMap<string>;
	readonly controlledInnerBlocks: Readonly<Record<string, boolean>>;
	readonly tree: VersionedMap<TreeNode>;
	/** Where a block last stood among its siblings: a guess to search from, shared by all versions. */
	readonly places: Map<string, number>;
}

const restoreChildren: Restore<TreeNode> = (node, before) => ({
	...node,
	innerBlocks: node.innerBlocks.map(({ clientId }) => before(clientId) as Block),
});

export const controlledKey = (clientId: string): string => `controlled||${clientId}`;

/**
 * The position of `clientId` in its container's list, or -1. Siblings rarely move far, so the search
 * starts where the block last stood and costs the distance that it moved since.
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

/** The client ids of a container's inner blocks, entered as its children. */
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

/** The tree of a whole post, made without looking at what was there before. */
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

/** The fields of a record alone. */
export function copyRecord(held: BlockRecord): BlockRecord {
	const { attributes: _attributes, innerBlocks: _innerBlocks, ...record } = held as Block;
	return record;
}

/**
 * One change of the block tree. The flat maps hold the truth; the derived tree follows along the paths
 * that were touched, so every node beside them keeps its identity.
 */
export class BlockTreeDraft {
	readonly byClientId: MapDraft<BlockRecord>;
	readonly attributes: MapDraft<Attributes>;
	readonly order: MapDraft<readonly string[]>;
	readonly parents: MapDraft<string>;
	readonly tree: MapDraft<TreeNode>;
	/** Per container, the children whose nodes were replaced and have to be put into its node. */
	private readonly renewedChildren = new Map<string, Set<string>>();
	/** Controlled containers that are gone: should one come back, its owner fills it anew. */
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

	/** Where the inner blocks of a container are kept: a controlled one keeps them beside the surrounding tree. */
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
	 * Enters blocks with all their descendants at `index` of a container. `kept` names controlled
	 * containers among them that still have the inner blocks they had.
	 */
	insert(blocks: readonly Block[], container: string, index: number, kept?: ReadonlySet<string>) {
		const added = flattenBlocks(blocks);
		const standing = added
			.map(({ clientId }) => clientId)
			.filter((clientId) => this.byClientId.get(clientId));
		if (standing.length > 0) {
			// A block stands in one place: one that comes again leaves the place where it was.
			this.unlist(standing);
			this.drop(standing, kept);
		}
		for (const block of added) {
			const { clientId, innerBlocks } = block;
			this.byClientId.set(clientId, block);
			this.attributes.set(clientId, block.attributes as Attributes);
			// The block itself serves as its node, so that what is cached for it stays found.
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

	/** Puts blocks that are held already, but stand in no list, at `index` of a container. */
	place(clientIds: readonly string[], container: string, index: number): void {
		clientIds.forEach((clientId, offset) => {
			this.parents.set(clientId, container);
			this.base.places.set(clientId, index + offset);
		});
		const nodes = clientIds.map((clientId) => this.tree.get(clientId));
		this.changeList(container, (list, added) => insertAt(list, added, index), [clientIds, nodes]);
	}

	/** Takes blocks out of their containers' lists, each list in one pass; the blocks stay held. */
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

	/** Forgets blocks and their descendants, but keeps what stands inside the controlled containers `kept`. */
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

	/** Applies one change to a container's client ids and to its nodes alike. */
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

	/** Lays new data over a block's node and renews the way up to the top level. */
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

	/** The next version of the tree; the base itself when nothing was changed. */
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
		// Copies first: a container found here may itself be a renewed child of another one.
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

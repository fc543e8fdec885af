/** A part of a path in a store. A number and its text are the same part. */
export type Segment = string | number;
type Path = readonly Segment[];

/** The right to work on the data under a path of a store. */
export interface StoreLock {
	readonly store: string;
	readonly path: Path;
	/** Whether there may be no other lock on this data. Locks that aren't exclusive can be shared. */
	readonly exclusive: boolean;
}

export interface LockTreeNode {
	readonly locks: readonly StoreLock[];
	readonly children: ReadonlyMap<string, LockTreeNode>;
}

export const EMPTY_NODE: LockTreeNode = { locks: [], children: new Map() };

/**
 * Returns a copy of the tree in which `changeLast` has changed the node at the end of the path. Nodes along
 * the path that are left without any locks are removed.
 */
export function deepCopyLocksTreePath(
	tree: LockTreeNode,
	[segment, ...rest]: Path,
	changeLast: (node: LockTreeNode) => LockTreeNode,
): LockTreeNode {
	if (segment === undefined) {
		return changeLast(tree);
	}
	const key = String(segment);
	const child = deepCopyLocksTreePath(tree.children.get(key) ?? EMPTY_NODE, rest, changeLast);
	const children = new Map(tree.children);
	if (child.locks.length > 0 || child.children.size > 0) {
		children.set(key, child);
	} else {
		children.delete(key);
	}
	return { ...tree, children };
}

/** Yields the root and the nodes along the path, as far as they exist. */
export function* iteratePath(tree: LockTreeNode, path: Path): Generator<LockTreeNode> {
	let node: LockTreeNode | undefined = tree;
	yield node;
	for (const segment of path) {
		node = node.children.get(String(segment));
		if (!node) {
			return;
		}
		yield node;
	}
}

export function getNode(tree: LockTreeNode, path: Path): LockTreeNode | null {
	const nodes = [...iteratePath(tree, path)];
	return nodes[path.length] ?? null;
}

/** Yields all nodes below this one. */
export function* iterateDescendants(node: LockTreeNode): Generator<LockTreeNode> {
	const stack = [...node.children.values()];
	for (let next = stack.pop(); next; next = stack.pop()) {
		yield next;
		stack.push(...next.children.values());
	}
}

/** Whether one of the locks conflicts with a new lock of this kind. */
export const hasConflictingLock = (
	{ exclusive }: { exclusive: boolean },
	locks: readonly StoreLock[],
): boolean => locks.some((lock) => exclusive || lock.exclusive);

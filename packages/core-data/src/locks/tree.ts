/** A number and its text name the same place. */
export type Segment = string | number;
type Path = readonly Segment[];

/** The right to work on a place of a store, and on all that is below it. */
export interface StoreLock {
	readonly store: string;
	readonly path: Path;
	/** Nobody else may hold a lock there; others can be shared. */
	readonly exclusive: boolean;
}

export interface LockTreeNode {
	readonly locks: readonly StoreLock[];
	readonly children: ReadonlyMap<string, LockTreeNode>;
}

export const EMPTY_NODE: LockTreeNode = { locks: [], children: new Map() };

/** The tree with copies of all nodes along the path, but without those that are left with no lock in them. */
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

/** The root and the nodes below it along the path, as far as they exist. */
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

/** All nodes below this one. */
export function* iterateDescendants(node: LockTreeNode): Generator<LockTreeNode> {
	const stack = [...node.children.values()];
	for (let next = stack.pop(); next; next = stack.pop()) {
		yield next;
		stack.push(...next.children.values());
	}
}

/** Whether one of the locks keeps another one of that kind away. */
export const hasConflictingLock = (
	{ exclusive }: { exclusive: boolean },
	locks: readonly StoreLock[],
): boolean => locks.some((lock) => exclusive || lock.exclusive);

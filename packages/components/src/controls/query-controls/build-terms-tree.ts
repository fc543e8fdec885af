/** A category or another term, as a site returns it. */
export interface Term {
	id: number | string;
	name: string;
	/** The id of the parent term; 0 for a top-level term. */
	parent?: number | string | null;
}

export interface TermNode extends Term {
	id: string;
	parent: number | string | null;
	children: readonly TermNode[];
}

/** Returns the terms as a tree, in the given order, or as a flat list if any term's parent isn't known. */
export function buildTermsTree(terms: readonly Term[]): readonly TermNode[] {
	const nodes = terms.map((term): TermNode => ({
		children: [],
		...term,
		parent: term.parent ?? null,
		id: String(term.id),
	}));
	if (nodes.some(({ parent }) => parent === null)) {
		return nodes;
	}
	const byParent = new Map<string, TermNode[]>();
	for (const node of nodes) {
		const parent = String(node.parent);
		const siblings = byParent.get(parent);
		if (siblings) {
			siblings.push(node);
		} else {
			byParent.set(parent, [node]);
		}
	}
	const takeChildren = (id: string): TermNode[] => {
		const children = byParent.get(id) ?? [];
		// Removing the list ends the recursion for terms that are each other's ancestors.
		byParent.delete(id);
		return children.map((node) => ({ ...node, children: takeChildren(node.id) }));
	};
	return takeChildren('0');
}

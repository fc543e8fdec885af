/** A category or another term, as a site gives it. */
export interface Term {
	id: number | string;
	name: string;
	/** The id of the term above it; 0 for one at the top. */
	parent?: number | string | null;
}

export interface TermNode extends Term {
	id: string;
	parent: number | string | null;
	children: readonly TermNode[];
}

/** The terms under each other, in the order given; as a plain list when they don't tell their parents. */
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
		// Terms that stand under each other in a circle end here.
		byParent.delete(id);
		return children.map((node) => ({ ...node, children: takeChildren(node.id) }));
	};
	return takeChildren('0');
}

import { decodeEntities } from '@veltrane/html';

export interface Term {
	id: number;
	/** The name as the site stores it, with HTML character references. */
	name: string;
	parent?: number | null;
}

export interface TermNode extends Term {
	children: TermNode[];
}

export const unescapeString = (text: string): string => decodeEntities(text);

export const unescapeTerm = <T extends Term>(term: T): T => ({
	...term,
	name: unescapeString(term.name),
});

export const unescapeTerms = <T extends Term>(terms?: readonly T[] | null): T[] =>
	(terms ?? []).map(unescapeTerm);

const fold = (name: string) => unescapeString(name).toLowerCase();

export const isSameTermName = (one: string, other: string): boolean => fold(one) === fold(other);

/** Returns the ids of the names that are names of terms. */
export const termNamesToIds = (names: readonly string[], terms: readonly Term[]): number[] =>
	names.flatMap((name) => terms.find((term) => isSameTermName(term.name, name))?.id ?? []);

/** Returns the term with this name under the given parent, or at the top level if no parent is given. */
export const findTerm = (
	terms: readonly Term[],
	parent: string | number | undefined,
	name: string,
): Term | undefined =>
	terms.find(
		(term) => Number(term.parent ?? 0) === Number(parent ?? 0) && isSameTermName(term.name, name),
	);

/**
 * Returns the terms as a tree, or as a flat list if any term doesn't specify a parent. Terms that can't be
 * reached from the top level are left out.
 */
export function buildTermsTree(terms: readonly Term[]): TermNode[] {
	const nodes = terms.map((term): TermNode => ({ children: [], parent: null, ...term }));
	if (nodes.some(({ parent }) => parent === null)) return nodes;
	const byId = new Map(nodes.map((node) => [node.id, node]));
	for (const node of nodes) byId.get(node.parent!)?.children.push(node);
	return nodes.filter(({ parent }) => parent === 0);
}

/** Sorts the top-level terms: those that are assigned, or have an assigned term below them, come first. */
export function sortBySelected(tree: readonly TermNode[], ids: readonly number[]): TermNode[] {
	const isSelected = ({ id, children }: TermNode): boolean =>
		ids.includes(id) || children.some(isSelected);
	return [...tree.filter(isSelected), ...tree.filter((node) => !isSelected(node))];
}

/**
 * Returns a function that reduces a node to the branches that lead to a name containing the value, or returns
 * false if there are none.
 */
export const getFilterMatcher = (value: string) =>
	function match(node: TermNode): TermNode | false {
		if (!value) return node;
		const children = node.children.flatMap((child) => match(child) || []);
		return (
			(children.length > 0 || fold(node.name).includes(value.toLowerCase())) && {
				...node,
				children,
			}
		);
	};

export const countNodes = (tree: readonly TermNode[]): number =>
	tree.reduce((sum, { children }) => sum + 1 + countNodes(children), 0);

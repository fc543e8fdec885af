import { decodeEntities } from '@veltrane/html';

export interface Term {
	id: number;
	/** As the site stores it, with character references. */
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

/** The ids of those names that are among the terms. */
export const termNamesToIds = (names: readonly string[], terms: readonly Term[]): number[] =>
	names.flatMap((name) => terms.find((term) => isSameTermName(term.name, name))?.id ?? []);

/** The term of this name under this parent; no parent is the top. */
export const findTerm = (
	terms: readonly Term[],
	parent: string | number | undefined,
	name: string,
): Term | undefined =>
	terms.find(
		(term) => Number(term.parent ?? 0) === Number(parent ?? 0) && isSameTermName(term.name, name),
	);

/** The terms under their parents, without those that no way from the top leads to; flat if any names no parent. */
export function buildTermsTree(terms: readonly Term[]): TermNode[] {
	const nodes = terms.map((term): TermNode => ({ children: [], parent: null, ...term }));
	if (nodes.some(({ parent }) => parent === null)) return nodes;
	const byId = new Map(nodes.map((node) => [node.id, node]));
	for (const node of nodes) byId.get(node.parent!)?.children.push(node);
	return nodes.filter(({ parent }) => parent === 0);
}

/** The top-level terms that are assigned, or have an assigned one under them, before the others. */
export function sortBySelected(tree: readonly TermNode[], ids: readonly number[]): TermNode[] {
	const isSelected = ({ id, children }: TermNode): boolean =>
		ids.includes(id) || children.some(isSelected);
	return [...tree.filter(isSelected), ...tree.filter((node) => !isSelected(node))];
}

/** Gives a node with only the branches that lead to a name with the value in it; false if none does. */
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

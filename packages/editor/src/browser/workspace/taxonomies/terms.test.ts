import { expect, it } from 'vitest';
import { type TermNode, buildTermsTree, findTerm, getFilterMatcher, sortBySelected } from './terms';

const terms = [
	{ id: 3, name: 'Art', parent: 0 },
	{ id: 5, name: 'Jazz', parent: 2 },
	{ id: 6, name: 'R&amp;B', parent: 2 },
	{ id: 2, name: 'Music', parent: 0 },
	{ id: 7, name: 'Lost', parent: 99 },
	{ id: 8, name: 'Its own parent', parent: 8 },
];
const tree = buildTermsTree(terms);
const write = (nodes: readonly TermNode[]): string =>
	nodes
		.map(({ id, children }) => (children.length > 0 ? `${id}(${write(children)})` : id))
		.join(' ');

it('puts terms under their parents, and the branches with an assigned one first', () => {
	expect(write(tree)).toBe('3 2(5 6)');
	expect(write(sortBySelected(tree, [6]))).toBe('2(5 6) 3');
	expect(write(buildTermsTree([{ id: 1, name: 'Flat' }, terms[1]!]))).toBe('1 5');
});

it.each([
	['ja', '2(5)'],
	['r&b', '2(6)'],
	['mus', '2'],
	['amp', ''],
])('narrows the tree by %s as its names are read', (value, left) => {
	expect(write(tree.flatMap((node) => getFilterMatcher(value)(node) || []))).toBe(left);
});

it('finds a term by its parent and its name in any case', () => {
	expect(
		[findTerm(terms, '', 'music'), findTerm(terms, '2', 'r&b'), findTerm(terms, '', 'Jazz')].map(
			(term) => term?.id,
		),
	).toEqual([2, 6, undefined]);
});

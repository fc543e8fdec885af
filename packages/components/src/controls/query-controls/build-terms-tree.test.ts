import { expect, it } from 'vitest';

import { buildTermsTree } from './build-terms-tree';
import type { Term, TermNode } from './build-terms-tree';

/** Writes a tree as the ids of its terms, each followed by the ids of its children. */
const outline = (nodes: readonly TermNode[]): string =>
	nodes
		.map(({ id, children }) => id + (children.length > 0 ? `(${outline(children)})` : ''))
		.join(' ');

const term = (id: number, parent?: number | string): Term => ({ id, name: `Term ${id}`, parent });

it.each<[string, Term[], string]>([
	[
		'children under parents',
		[term(1, 0), term(2, 1), term(3, '0'), term(4, 2), term(5, 1)],
		'1(2(4) 5) 3',
	],
	['children that come before their parents', [term(2, 1), term(1, 0)], '1(2)'],
	['terms without parents as a list', [term(1), term(2, 1)], '1 2'],
	['no terms whose parents are missing', [term(2, 5)], ''],
	['terms in a circle only once', [term(0, 0), term(1, 0), term(2, 3), term(3, 2)], '0 1'],
	['nothing for nothing', [], ''],
])('builds a tree with %s', (_case, terms, expected) => {
	expect(outline(buildTermsTree(terms))).toBe(expected);
});

import { decodeEntities } from '@veltrane/html';

/** A term with its child terms. */
export interface TermBranch {
	id: string | number;
	name: string;
	children: readonly TermBranch[];
}

type Option = { value: string; label: string };

const INDENT = '\u00A0'.repeat(3);

const toOptions = (terms: readonly TermBranch[], level: number): Option[] =>
	terms.flatMap(({ id, name, children }) => [
		{ value: String(id), label: INDENT.repeat(level) + decodeEntities(name) },
		...toOptions(children, level + 1),
	]);

/**
 * Returns an option for each term, followed by the indented options of its child terms. With a
 * `noOptionLabel`, the first option stands for no term.
 */
export const toTermOptions = (tree: readonly TermBranch[], noOptionLabel?: string): Option[] => [
	...(noOptionLabel ? [{ value: '', label: noOptionLabel }] : []),
	...toOptions(tree, 0),
];

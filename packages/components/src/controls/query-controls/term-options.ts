import { decodeEntities } from '@veltrane/html';
import type { TermNode } from './build-terms-tree';

type Option = { value: string; label: string };

const INDENT = '\u00A0'.repeat(3);

const toOptions = (terms: readonly TermNode[], level: number): Option[] =>
	terms.flatMap(({ id, name, children }) => [
		{ value: id, label: INDENT.repeat(level) + decodeEntities(name) },
		...toOptions(children, level + 1),
	]);

/** Each term before those under it, which stand further in; first, if it has a label, no term. */
export const toTermOptions = (tree: readonly TermNode[], noOptionLabel?: string): Option[] => [
	...(noOptionLabel ? [{ value: '', label: noOptionLabel }] : []),
	...toOptions(tree, 0),
];

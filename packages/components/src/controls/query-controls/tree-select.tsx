import { decodeEntities } from '@veltrane/html';
import { useMemo } from 'react';

import { SelectControl } from '../form-controls';
import type { SelectControlProps } from '../form-controls';
import type { TermNode } from './build-terms-tree';
import { useDeprecated36pxDefaultSizeProp } from './default-size';
import type { SizeProps } from './default-size';

export interface TreeSelectProps
	extends Omit<SelectControlProps<string>, 'options' | 'value'>, SizeProps {
	tree?: readonly TermNode[];
	selectedId?: string;
	/** The label of a first option that stands for no term. */
	noOptionLabel?: string;
}

const NO_BREAK_SPACE = '\u00A0';
const NO_TERMS: readonly TermNode[] = [];

/** Each term before those under it, which stand further in. */
const toOptions = (
	terms: readonly TermNode[],
	level = 0,
): Array<{ value: string; label: string }> =>
	terms.flatMap(({ id, name, children }) => [
		{ value: id, label: NO_BREAK_SPACE.repeat(3 * level) + decodeEntities(name) },
		...toOptions(children, level + 1),
	]);

/** The choice of a term from a tree of them. */
export function TreeSelect(ownProps: TreeSelectProps) {
	const {
		tree = NO_TERMS,
		selectedId,
		noOptionLabel,
		...props
	} = useDeprecated36pxDefaultSizeProp(ownProps);
	const options = useMemo(
		() => [...(noOptionLabel ? [{ value: '', label: noOptionLabel }] : []), ...toOptions(tree)],
		[noOptionLabel, tree],
	);
	return <SelectControl {...props} options={options} value={selectedId ?? ''} />;
}

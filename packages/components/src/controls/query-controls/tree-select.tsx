import { useMemo } from 'react';

import { SelectControl } from '../form-controls';
import type { SelectControlProps } from '../form-controls';
import type { TermNode } from './build-terms-tree';
import { useDeprecated36pxDefaultSizeProp } from './default-size';
import type { SizeProps } from './default-size';
import { toTermOptions } from './term-options';

export interface TreeSelectProps
	extends Omit<SelectControlProps<string>, 'options' | 'value'>, SizeProps {
	tree?: readonly TermNode[];
	selectedId?: string;
	/** The label of a first option that stands for no term. */
	noOptionLabel?: string;
}

const NO_TERMS: readonly TermNode[] = [];

/** A row that selects a term from a tree of terms. */
export function TreeSelect(ownProps: TreeSelectProps) {
	const {
		tree = NO_TERMS,
		selectedId,
		noOptionLabel,
		...props
	} = useDeprecated36pxDefaultSizeProp(ownProps);
	const options = useMemo(() => toTermOptions(tree, noOptionLabel), [noOptionLabel, tree]);
	return <SelectControl {...props} options={options} value={selectedId ?? ''} />;
}

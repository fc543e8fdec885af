import { getBlockType } from '@veltrane/blocks';
import { withFilters } from '@veltrane/components';
import { type ReactNode, useContext, useMemo } from 'react';
import { BlockContext, type BlockContextValue } from './block-context';

export interface EditProps {
	name: string;
	[property: string]: unknown;
}

const NO_CONTEXT: BlockContextValue = {};

/**
 * Renders a block type's own view. Of the context, the view gets only the values that the type lists in
 * `usesContext`.
 */
export function Edit(props: EditProps): ReactNode {
	const blockType = getBlockType(props.name);
	const surrounding = useContext(BlockContext);
	const context = useMemo(() => {
		const names = blockType?.usesContext ?? [];
		return names.length > 0
			? Object.fromEntries(Object.entries(surrounding).filter(([name]) => names.includes(name)))
			: NO_CONTEXT;
	}, [blockType, surrounding]);
	const View = blockType?.edit;
	return View ? <View {...props} context={context} /> : null;
}

/** Like `Edit`, but with the wrappers that the filter "editor.BlockEdit" adds around each block's view. */
export const FilteredEdit = withFilters('editor.BlockEdit')(Edit);

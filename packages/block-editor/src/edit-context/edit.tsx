import { getBlockType } from '@veltrane/blocks';
import { withFilters } from '@veltrane/components';
import { type ReactNode, useContext, useMemo } from 'react';
import { BlockContext, type BlockContextValue } from './block-context';

export interface EditProps {
	name: string;
	[property: string]: unknown;
}

const NO_CONTEXT: BlockContextValue = {};

/** The block type's own view, with those values of the context that the type asked for. */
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

/** The same, with whatever others have put around block types' views. */
export const FilteredEdit = withFilters('editor.BlockEdit')(Edit);

import type { BlockAttributeValues } from '@veltrane/blocks';
import { Fill } from '@veltrane/components';
import { type ReactNode, createContext, useContext, useLayoutEffect } from 'react';
import { BlockErrorBoundary } from '../../canvas/block/error-boundary';
import {
	BlockEditContextProvider,
	mayDisplayControlsKey,
	useBlockEditContext,
} from '../../edit-context';

export type Group = 'default' | 'advanced' | 'color' | 'background' | 'border' | 'dimensions';

/**
 * Returns the name of a group's slot. The phone's settings sheet has other slots, as its rows need a sheet
 * around them.
 */
export const slotOf = (group: Group): string => `BlockInspector/${group}`;

/** The information that controls give to the panel of their group, such as how to reset them. */
export interface Contribution {
	/** The title of the panel, if it depends on the controls. */
	label?: string;
	/** Returns the attributes without the values that the controls set. */
	resetAllFilter?: (attributes: BlockAttributeValues) => BlockAttributeValues;
}

/** Adds a contribution to the panel around the controls, and returns a function that removes it. */
export const Contribute = createContext<((one: Contribution) => () => void) | undefined>(undefined);

function Contributor({ label, resetAllFilter }: Contribution): null {
	const contribute = useContext(Contribute);
	useLayoutEffect(
		() => contribute?.({ label, resetAllFilter }),
		[contribute, label, resetAllFilter],
	);
	return null;
}

/** Shows a block's controls in the browser's block settings, as long as the block may display controls. */
export function InspectorControls({
	group = 'default',
	children,
	...contribution
}: Contribution & { group?: Group; children?: ReactNode }): ReactNode {
	const block = useBlockEditContext();
	return (
		block[mayDisplayControlsKey] && (
			<Fill name={slotOf(group)}>
				<BlockEditContextProvider value={block}>
					<Contributor {...contribution} />
					{/* The controls are rendered in the sidebar, outside of the block's own error boundary, so
					   they need another one. */}
					<BlockErrorBoundary block={block} fallback={null}>
						{children}
					</BlockErrorBoundary>
				</BlockEditContextProvider>
			</Fill>
		)
	);
}

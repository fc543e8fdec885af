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

/** Apart from the slots of a phone's sheet, whose rows can't stand in a page. */
export const slotOf = (group: Group): string => `BlockInspector/${group}`;

/** What controls tell the panel that their group shares. */
export interface Contribution {
	/** The panel's title, where it depends on the controls. */
	label?: string;
	/** Gives the attributes without what the controls set. */
	resetAllFilter?: (attributes: BlockAttributeValues) => BlockAttributeValues;
}

/** Takes a contribution, and gives the function that takes it back. */
export const Contribute = createContext<((one: Contribution) => () => void) | undefined>(undefined);

function Contributor({ label, resetAllFilter }: Contribution): null {
	const contribute = useContext(Contribute);
	useLayoutEffect(
		() => contribute?.({ label, resetAllFilter }),
		[contribute, label, resetAllFilter],
	);
	return null;
}

/** Puts a browser's controls into the settings of the block around, while that may show any. */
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
					{/* Drawn in the sidebar, they are out of reach of the boundary around their block. */}
					<BlockErrorBoundary block={block} fallback={null}>
						{children}
					</BlockErrorBoundary>
				</BlockEditContextProvider>
			</Fill>
		)
	);
}

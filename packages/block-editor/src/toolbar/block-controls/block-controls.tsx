import { type ToolbarControl, ToolbarGroup, createSlotFill, warning } from '@veltrane/components';
import { type ComponentType, type ReactNode, createElement, memo } from 'react';
import { BlockErrorBoundary } from '../../canvas/block/error-boundary';
import {
	mayDisplayControlsKey,
	mayDisplayParentControlsKey,
	useBlockEditContext,
} from '../../edit-context';
import { LayoutProvider, useLayout } from '../../styles/layout';

/** The parts of the block toolbar, by the names that views give them. */
const blockControlsGroups = {
	default: createSlotFill('BlockControls'),
	block: createSlotFill('BlockControlsBlock'),
	inline: createSlotFill('BlockFormatControls'),
	other: createSlotFill('BlockControlsOther'),
	parent: createSlotFill('BlockControlsParent'),
};

export type BlockControlsGroup = keyof typeof blockControlsGroups;

export interface BlockControlsProps {
	group?: BlockControlsGroup;
	/** Buttons for the default group. */
	controls?: readonly ToolbarControl[];
	children?: ReactNode;
	/** Shows them also while a block inside this one is selected. */
	__experimentalShareWithChildBlocks?: boolean;
}

type Fill = (typeof blockControlsGroups)['default']['Fill'];

/** The part of the toolbar that the block around may write to now. */
export function useBlockControlsFill(
	group: BlockControlsGroup,
	shareWithChildBlocks?: boolean,
): Fill | undefined {
	const context = useBlockEditContext();
	if (context[mayDisplayControlsKey]) {
		return blockControlsGroups[group]?.Fill;
	}
	return context[mayDisplayParentControlsKey] && shareWithChildBlocks
		? blockControlsGroups.parent.Fill
		: undefined;
}

type ForwardedContext = readonly (readonly [ComponentType<{ children?: ReactNode }>, object])[];

/** Puts a block's buttons into the block toolbar, while the block may show them. */
export function BlockControls({
	group = 'default',
	controls,
	children,
	__experimentalShareWithChildBlocks,
}: BlockControlsProps): ReactNode {
	const block = useBlockEditContext();
	const Fill = useBlockControlsFill(group, __experimentalShareWithChildBlocks);
	const layout = useLayout();
	if (!Fill) {
		return null;
	}
	const content = (
		// Drawn in the toolbar, they are out of reach of the boundary around their block, and of its container's layout.
		<BlockErrorBoundary block={block} fallback={null}>
			<LayoutProvider value={layout}>
				{group === 'default' && <ToolbarGroup controls={controls as ToolbarControl[]} />}
				{children}
			</LayoutProvider>
		</BlockErrorBoundary>
	);
	return createElement(Fill, {
		children: ({ forwardedContext = [] }: { forwardedContext?: ForwardedContext }) =>
			forwardedContext.reduce(
				(inner: ReactNode, [Provider, props]) => <Provider {...props}>{inner}</Provider>,
				content,
			),
	});
}

interface SlotProps {
	group?: BlockControlsGroup;
	fillProps?: Readonly<Record<string, unknown>>;
}

/** Draws the buttons by their place, so that those of the next block take over their views. */
const BlockControlsSlot = memo(function BlockControlsSlot({
	group = 'default',
	...props
}: SlotProps): ReactNode {
	const Slot = blockControlsGroups[group]?.Slot;
	if (!Slot) {
		warning(`Unknown BlockControls group "${group}" provided.`);
		return null;
	}
	return (
		<Slot {...props}>
			{(fills) =>
				group === 'default' || fills.length === 0 ? fills : <ToolbarGroup>{fills}</ToolbarGroup>
			}
		</Slot>
	);
});

BlockControls.Slot = BlockControlsSlot;

/** The same for buttons that format text. */
export function BlockFormatControls(props: BlockControlsProps): ReactNode {
	return <BlockControls group="inline" {...props} />;
}

BlockFormatControls.Slot = (props: SlotProps): ReactNode => (
	<BlockControlsSlot group="inline" {...props} />
);

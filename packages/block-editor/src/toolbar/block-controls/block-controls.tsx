import { type ToolbarControl, ToolbarGroup, createSlotFill, warning } from '@veltrane/components';
import { type ComponentType, type ReactNode, createElement, memo } from 'react';
import { BlockErrorBoundary } from '../../canvas/block/error-boundary';
import {
	mayDisplayControlsKey,
	mayDisplayParentControlsKey,
	useBlockEditContext,
} from '../../edit-context';
import { LayoutProvider, useLayout } from '../../styles/layout';

/** The groups of the block toolbar. */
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
	/** Whether the controls are also shown while a block inside this one is selected. */
	__experimentalShareWithChildBlocks?: boolean;
}

type Fill = (typeof blockControlsGroups)['default']['Fill'];

/** Returns the toolbar group that the current block may add controls to, or undefined if it may not. */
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

/** Adds controls of the current block to the block toolbar, if the block may show any. */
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
		// The controls are rendered in the toolbar, outside of the error boundary and the layout context
		// around the block. So they get both again here.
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

/** Renders controls by their position, so that those of the next selected block reuse the mounted views. */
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

/** Adds controls that format text to the block toolbar. */
export function BlockFormatControls(props: BlockControlsProps): ReactNode {
	return <BlockControls group="inline" {...props} />;
}

BlockFormatControls.Slot = (props: SlotProps): ReactNode => (
	<BlockControlsSlot group="inline" {...props} />
);

import { type RowCellProps, NearRows } from '@veltrane/components';
import type { Select } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { type ComponentType, type ReactNode, useCallback } from 'react';
import { store } from '../../store';
import { BlockListEntry } from './block-list-entry';
import { estimateHeight } from './estimate-height';
import type { BlockListProps } from './types';

/** The props of a list, with its measured width and its final margins. */
export interface ListProps extends BlockListProps {
	blockWidth: number;
	marginVertical: number;
	marginHorizontal: number;
}

export function getShownBlocks(
	select: Select,
	rootClientId: BlockListProps['rootClientId'],
	filterInnerBlocks: BlockListProps['filterInnerBlocks'],
): readonly string[] {
	const order = select(store).getBlockOrder(rootClientId);
	return filterInnerBlocks ? filterInnerBlocks(order) : order;
}

/**
 * Returns the rows with the selected and the dragged block. They stay mounted when they are off the screen,
 * as the caret or the drag would be lost.
 */
function useKeptRows(rootClientId: string | undefined): string[] {
	const { selected, dragged } = useSelect(
		(select) => {
			const { getBlockRootClientId, getBlockSelectionStart, getDraggedBlockClientIds } =
				select(store);
			const getRowAround = (clientId?: string | null): string | undefined => {
				if (!clientId) return undefined;
				const container = getBlockRootClientId(clientId);
				return container === (rootClientId ?? '') ? clientId : getRowAround(container);
			};
			return {
				selected: getRowAround(getBlockSelectionStart()),
				dragged: getRowAround(getDraggedBlockClientIds()[0]),
			};
		},
		[rootClientId],
	);
	return [selected, dragged].filter((clientId) => clientId !== undefined);
}

/** Renders the rows of a list that are near the screen. */
export function Rows({
	Cell,
	...props
}: ListProps & { Cell?: ComponentType<RowCellProps> }): ReactNode {
	const { rootClientId, filterInnerBlocks } = props;
	const clientIds = useSelect(
		(select) => getShownBlocks(select, rootClientId, filterInnerBlocks),
		[filterInnerBlocks, rootClientId],
	);
	const { blockWidth, parentWidth, contentResizeMode, contentStyle } = props;
	const { onAddBlock, onDeleteBlock, marginVertical, marginHorizontal } = props;
	const hasInnerAppender = Boolean(props.renderAppender);
	const isStackedHorizontally = props.orientation === 'horizontal';
	const numOfColumns = props.gridProperties?.numColumns;
	// Only the width of tiles depends on the other rows, so other lists don't render all rows when a block is
	// added or removed.
	const tiles = numOfColumns ? clientIds : undefined;
	const renderItem = useCallback(
		(clientId: string) => (
			<BlockListEntry
				{...{ clientId, rootClientId, isStackedHorizontally, blockWidth, parentWidth }}
				{...{ contentResizeMode, contentStyle, onAddBlock, onDeleteBlock }}
				{...{ marginVertical, marginHorizontal, hasInnerAppender, numOfColumns }}
				tileCount={tiles?.length}
				tileIndex={tiles?.indexOf(clientId)}
			/>
		),
		[
			rootClientId,
			isStackedHorizontally,
			blockWidth,
			parentWidth,
			contentResizeMode,
			contentStyle,
			onAddBlock,
			onDeleteBlock,
			marginVertical,
			marginHorizontal,
			hasInnerAppender,
			numOfColumns,
			tiles,
		],
	);
	const kept = useKeptRows(rootClientId);
	const { getBlock } = useSelect(store);
	if (!blockWidth) {
		return null;
	}
	const isSideBySide = isStackedHorizontally || props.horizontal;
	return (
		<NearRows
			items={clientIds}
			renderItem={renderItem}
			estimateHeight={(clientId) => {
				const block = getBlock(clientId);
				return block ? estimateHeight(block, blockWidth / (numOfColumns || 1)) : 0;
			}}
			kept={kept}
			perLine={isSideBySide ? numOfColumns || clientIds.length : 1}
			Cell={Cell}
		/>
	);
}

// Higher-order components that give the grid's view its data from the store and its actions.
import { announceLostColumns, store } from '@veltrane/block-editor';
import type { BlockAttributeValues } from '@veltrane/blocks';
import { useSelect, withDispatch, withSelect } from '@veltrane/data/react';
import type { ComponentType, ReactNode } from 'react';
import type { Placements } from '../devices';
import { withColumnCount } from './column-count';

type Own = { clientId: string };

export const withColumns = () =>
	withSelect((select, { clientId }: Own) => ({ columns: select(store).getBlockCount(clientId) }));

export const withColumnAttributes =
	() =>
	<Props extends Own>(View: ComponentType<Props & { columnAttributes: BlockAttributeValues[] }>) =>
		function WithColumnAttributes(props: Props): ReactNode {
			// The selector returns the array itself: `useSelect` compares the entries, and keeps the former
			// array if they are the same.
			const columnAttributes = useSelect(
				(select) => {
					const { getBlockAttributes, getBlockOrder } = select(store);
					return getBlockOrder(props.clientId).map((id) => getBlockAttributes(id)!);
				},
				[props.clientId],
			);
			return <View {...props} columnAttributes={columnAttributes} />;
		};

export const withUpdateColumns = () =>
	withDispatch((dispatch, { clientId }: Own, registry) => ({
		/**
		 * Changes the number of columns. The present columns are read from the store, so `_previousCount`
		 * isn't used.
		 */
		updateColumns(_previousCount: number, newCount: number, attributes: Placements): void {
			const grid = registry.select(store).getBlock(clientId);
			if (grid) {
				const resized = withColumnCount(grid, newCount, attributes);
				dispatch(store).replaceBlock(clientId, resized);
				announceLostColumns(registry, grid.innerBlocks, resized.innerBlocks);
			}
		},
	}));

export const withUpdateAlignment = () =>
	withDispatch((dispatch, { clientId }: Own, { select }) => ({
		/** Aligns the grid and all its columns in one undo step. */
		updateAlignment(verticalAlignment: string | undefined): void {
			const ids = [clientId, ...select(store).getBlockOrder(clientId)];
			dispatch(store).updateBlockAttributes(ids, { verticalAlignment });
		},
	}));

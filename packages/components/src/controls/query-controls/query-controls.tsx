import { useRegistry } from '@veltrane/data/react';
import { __, _x } from '@veltrane/i18n';
import { memo, useMemo } from 'react';

import { RangeControl, SelectControl } from '../form-controls';
import { buildTermsTree } from './build-terms-tree';
import type { Term } from './build-terms-tree';
import { TreeSelect } from './tree-select';

type Order = 'asc' | 'desc';
type OrderBy = 'date' | 'title';

export interface QueryControlsProps {
	order?: Order;
	orderBy?: OrderBy;
	onOrderChange?: (order: Order) => void;
	onOrderByChange?: (orderBy: OrderBy) => void;
	categoriesList?: readonly Term[];
	selectedCategoryId?: number | string;
	/** Called with the id of the category as a string, which is empty for all categories. */
	onCategoryChange?: (categoryId: string) => void;
	numberOfItems?: number;
	minItems?: number;
	maxItems?: number;
	onNumberOfItemsChange?: (numberOfItems: number) => void;
}

const NO_TERMS: readonly Term[] = [];

/**
 * Controls for the order, the category and the number of posts that a block shows. Each control is shown only
 * if its handlers are given.
 */
export const QueryControls = memo(function QueryControls({
	order,
	orderBy,
	onOrderChange,
	onOrderByChange,
	categoriesList = NO_TERMS,
	selectedCategoryId,
	onCategoryChange,
	numberOfItems,
	minItems = 1,
	maxItems = 100,
	onNumberOfItemsChange,
}: QueryControlsProps) {
	const registry = useRegistry();
	const tree = useMemo(() => buildTermsTree(categoriesList), [categoriesList]);
	return (
		<>
			{onOrderChange && onOrderByChange && (
				<SelectControl
					label={__('Order by')}
					value={`${orderBy}/${order}`}
					options={[
						{ label: __('Newest to oldest'), value: 'date/desc' },
						{ label: __('Oldest to newest'), value: 'date/asc' },
						/* translators: the order of posts by their titles. */
						{ label: __('A → Z'), value: 'title/asc' },
						/* translators: the order of posts by their titles. */
						{ label: __('Z → A'), value: 'title/desc' },
					]}
					onChange={(value) => {
						const [nextOrderBy, nextOrder] = value.split('/') as [OrderBy, Order];
						// The batch makes one undo step of both changes.
						registry.batch(() => {
							if (nextOrder !== order) {
								onOrderChange(nextOrder);
							}
							if (nextOrderBy !== orderBy) {
								onOrderByChange(nextOrderBy);
							}
						});
					}}
					hideCancelButton
				/>
			)}
			{onCategoryChange && (
				<TreeSelect
					label={__('Category')}
					noOptionLabel={_x('All', 'categories')}
					tree={tree}
					selectedId={selectedCategoryId === undefined ? undefined : String(selectedCategoryId)}
					onChange={onCategoryChange}
					hideCancelButton
				/>
			)}
			{onNumberOfItemsChange && (
				<RangeControl
					label={__('Number of items')}
					value={numberOfItems}
					min={minItems}
					max={maxItems}
					onChange={onNumberOfItemsChange}
				/>
			)}
		</>
	);
});

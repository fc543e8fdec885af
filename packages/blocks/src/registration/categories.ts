import { dispatch, select } from '@veltrane/data';
import { store } from '../store';
import type { BlockCategory } from '../types';

/** Returns the groups in which the inserter shows block types. */
export const getCategories = (): readonly BlockCategory[] => select(store).getCategories();

export const setCategories = (categories: BlockCategory[]): void => {
	dispatch(store).setCategories(categories);
};

export const updateCategory = (slug: string, category: Partial<BlockCategory>): void => {
	dispatch(store).updateCategory(slug, category);
};

import { type ComponentType, createContext } from 'react';
import type { Layout } from '../../styles/layout';
import type { BlockListProps } from '../block-list';

export interface Arrangement {
	layout: Layout;
	/** The classes by which style sheets know that layout. */
	className?: string;
	List: ComponentType<BlockListProps>;
}

/** How a page lays out the inner blocks of the block around; without it, that block's view does. */
export const ArrangementContext = createContext<Arrangement | undefined>(undefined);

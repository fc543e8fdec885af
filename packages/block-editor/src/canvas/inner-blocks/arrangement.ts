import { type ComponentType, createContext } from 'react';
import type { Layout } from '../../styles/layout';
import type { BlockListProps } from '../block-list';

export interface Arrangement {
	layout: Layout;
	/** The CSS classes of the layout. */
	className?: string;
	List: ComponentType<BlockListProps>;
}

/**
 * The layout for the inner blocks of the current block in a browser. Undefined on phones, where the block's
 * view arranges them.
 */
export const ArrangementContext = createContext<Arrangement | undefined>(undefined);

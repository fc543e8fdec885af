import type { ReactElement, ReactNode } from 'react';
import type { RenderAppender } from '../appender';
import type { ContentStyle } from '../block/edit-props';

export interface BlockListProps {
	/** Absent for the post itself, the one list that scrolls. */
	rootClientId?: string;
	/** Stands above the first block of the post. */
	header?: ReactElement;
	/** Whether a tap below the last block adds a paragraph. */
	withFooter?: boolean;
	/** The container's own appender, or false for none. */
	renderAppender?: RenderAppender;
	/** Draws what stands in the footer's place while there is none. */
	renderFooterAppender?: () => ReactNode;
	orientation?: 'horizontal' | 'vertical';
	horizontal?: boolean;
	horizontalAlignment?: 'left' | 'center' | 'right';
	marginVertical?: number;
	marginHorizontal?: number;
	/** Absent: the list measures itself. */
	blockWidth?: number;
	parentWidth?: number;
	contentResizeMode?: 'stretch';
	contentStyle?: ContentStyle;
	onAddBlock?: () => void;
	onDeleteBlock?: () => void;
	filterInnerBlocks?: (clientIds: readonly string[]) => readonly string[];
	gridProperties?: { numColumns: number };
}

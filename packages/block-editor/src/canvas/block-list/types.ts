import type { ReactElement, ReactNode } from 'react';
import type { RenderAppender } from '../appender';
import type { ContentStyle } from '../block/edit-props';

export interface BlockListProps {
	/** The container; undefined for the post itself, whose list is the only one that scrolls. */
	rootClientId?: string;
	/** Shown above the first block of the post. */
	header?: ReactElement;
	/** Whether a tap below the last block adds a paragraph. */
	withFooter?: boolean;
	/** Renders the container's own appender; false for no appender. */
	renderAppender?: RenderAppender;
	/** Renders a view in place of the footer if there is no footer. */
	renderFooterAppender?: () => ReactNode;
	orientation?: 'horizontal' | 'vertical';
	horizontal?: boolean;
	horizontalAlignment?: 'left' | 'center' | 'right';
	marginVertical?: number;
	marginHorizontal?: number;
	/** Without it, the list measures its own width. */
	blockWidth?: number;
	parentWidth?: number;
	contentResizeMode?: 'stretch';
	contentStyle?: ContentStyle;
	onAddBlock?: () => void;
	onDeleteBlock?: () => void;
	filterInnerBlocks?: (clientIds: readonly string[]) => readonly string[];
	gridProperties?: { numColumns: number };
}

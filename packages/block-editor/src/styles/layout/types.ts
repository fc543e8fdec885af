import type { StyleTree } from '../config/types';
import type { LayoutDefinitions } from './definitions';

/** How a container arranges its inner blocks. */
export interface Layout {
	type?: string;
	/** True in older posts, where it means the type "constrained". */
	inherit?: boolean;
	contentSize?: string;
	wideSize?: string;
	justifyContent?: string;
	orientation?: 'horizontal' | 'vertical';
	verticalAlignment?: string;
	flexWrap?: string;
	minimumColumnWidth?: string | null;
	columnCount?: number | string | null;
	rowCount?: number | string | null;
	alignments?: readonly string[];
	[field: string]: unknown;
}

export const BLOCK_ALIGNMENTS = ['none', 'left', 'center', 'right', 'wide', 'full'] as const;

export type BlockAlignment = (typeof BLOCK_ALIGNMENTS)[number];

export interface AlignmentEntry {
	name: BlockAlignment;
	/** Tells the user how wide a block with this alignment is. */
	info?: string;
}

export interface LayoutStyleOptions {
	selector: string;
	layout?: Layout;
	style?: StyleTree;
	blockName?: string;
	hasBlockGapSupport?: boolean;
	layoutDefinitions?: LayoutDefinitions;
}

export interface LayoutType {
	readonly name: string;
	readonly label: string;
	/** Returns the container's CSS; an empty text when it needs none. */
	getLayoutStyle(options: LayoutStyleOptions): string;
	getOrientation(layout: Layout): 'horizontal' | 'vertical';
	/** The alignments that inner blocks may choose, in a theme that supports layouts. */
	getAlignments(layout: Layout, isBlockBasedTheme?: boolean): AlignmentEntry[];
}

import type { StyleTree } from '../config/types';
import type { LayoutDefinitions } from './definitions';

/** How a container arranges its inner blocks. */
export interface Layout {
	type?: string;
	/** The earlier way to say "constrained". */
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
	/** How wide a block gets by it. */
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
	/** The container's CSS; empty when it needs none of its own. */
	getLayoutStyle(options: LayoutStyleOptions): string;
	getOrientation(layout: Layout): 'horizontal' | 'vertical';
	/** What its inner blocks may choose in a theme that knows layouts. */
	getAlignments(layout: Layout, isBlockBasedTheme?: boolean): AlignmentEntry[];
}

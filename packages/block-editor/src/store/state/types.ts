import type { Block, BlockAttributeValues } from '@veltrane/blocks';

/** The id of the block that holds others. The empty id, null and undefined mean the post itself. */
export type RootClientId = string | null | undefined;

/** One end of the selection: nothing, a whole block, or a place in one of its rich texts. */
export interface SelectionEdge {
	/** Absent for a text that stands in no block, such as the post's title. */
	clientId?: string;
	attributeKey?: string;
	offset?: number;
}

export interface BlockSelection {
	selectionStart: SelectionEdge;
	selectionEnd: SelectionEdge;
}

export interface InsertionPoint {
	rootClientId?: string | null;
	index?: number;
	__unstableWithInserter?: boolean;
	operation?: string;
	nearestSide?: string;
}

export type TemplateLock = 'all' | 'insert' | 'contentOnly' | false;
export type BlockEditingMode = 'disabled' | 'contentOnly' | 'default';
export type EditorMode = 'edit' | 'navigation' | 'zoom-out';

/** The names of block types that may stand somewhere, or all (true) or none (false) of them. */
export type AllowList = readonly string[] | boolean;

export interface DirectInsertBlock {
	name: string;
	attributes?: BlockAttributeValues;
	/** Attributes that the new block takes from its neighbour. */
	attributesToCopy?: readonly string[];
}

/** What a container's view tells the store about the blocks that may stand in it. */
export interface BlockListSettings {
	allowedBlocks?: AllowList;
	prioritizedInserterBlocks?: readonly string[];
	templateLock?: TemplateLock;
	orientation?: 'horizontal' | 'vertical';
	defaultBlock?: DirectInsertBlock;
	directInsert?: boolean;
	__experimentalCaptureToolbars?: boolean;
}

export interface BlockRemovalRule {
	/** Gives a message if the user has to agree before these blocks are removed. */
	callback(blocks: readonly Omit<Block, 'innerBlocks'>[]): string | null | undefined | false | void;
}

export interface RemovalPrompt {
	clientIds: readonly string[];
	selectPrevious: boolean;
	message: string;
}

export interface StyleOverride {
	id?: string;
	css?: string;
	assets?: string;
	__unstableType?: string;
	clientId?: string;
}

export interface InserterMediaCategory {
	name: string;
	labels: { name: string; search_items?: string };
	mediaType: 'image' | 'audio' | 'video';
	fetch: (
		query: Readonly<Record<string, string | number | boolean | undefined>>,
	) => Promise<readonly unknown[]>;
	[field: string]: unknown;
}

/** How often a block type or pattern was inserted, and when last. */
export interface InsertUsage {
	time: number;
	count: number;
}

export interface Preferences {
	insertUsage: Readonly<Record<string, InsertUsage>>;
}

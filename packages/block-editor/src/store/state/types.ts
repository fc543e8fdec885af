import type { Block, BlockAttributeValues } from '@veltrane/blocks';

/** The id of a block that contains others. An empty id, null and undefined stand for the post itself. */
export type RootClientId = string | null | undefined;

/** One end of the selection: a block, a position in one of its texts, or nothing. */
export interface SelectionEdge {
	/** Undefined for a text that belongs to no block, such as the title of the post. */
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

/** The names of the allowed block types, or true for all types and false for none. */
export type AllowList = readonly string[] | boolean;

export interface DirectInsertBlock {
	name: string;
	attributes?: BlockAttributeValues;
	/** The names of the attributes that the new block copies from the block next to it. */
	attributesToCopy?: readonly string[];
}

/** Settings for the inner blocks of a container, sent to the store by the container's view. */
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
	/** Returns a message if the user has to confirm the removal of these blocks. */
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

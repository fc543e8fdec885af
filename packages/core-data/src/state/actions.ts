import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import type { Query } from '../queried-data/query-parts';
import type { Totals } from '../queried-data/state';
import type { UndoRecord } from '../undo/undo-manager';

/** The actions that change the records of one entity. */
export type EntityAction = { kind: string; name: string } & (
	| {
			type: 'RECEIVE_ITEMS';
			items: readonly EntityRecord[];
			query?: Query;
			/** The values that a save has sent. Edits with the same values are removed. */
			persistedEdits?: EntityRecord;
			meta?: Totals;
			/** Whether the collections that were received before may be outdated now. */
			invalidateCache: boolean;
	  }
	| { type: 'REMOVE_ITEMS'; itemIds: readonly RecordKey[]; invalidateCache: boolean }
	| {
			type: 'RECEIVE_ITEM_REVISIONS';
			recordKey: RecordKey;
			items: readonly EntityRecord[];
			/** The field that identifies a revision. */
			key: string;
			query?: Query;
			meta?: Totals;
			invalidateCache: boolean;
	  }
	| { type: 'EDIT_ENTITY_RECORD'; recordId?: RecordKey; edits: EntityRecord }
	| { type: 'FORGET_ENTITY_RECORD'; recordId: RecordKey }
	| { type: 'MARK_REMOTE_CHANGES'; recordId: RecordKey; isKnownToUser: boolean }
	| {
			type: 'SAVE_ENTITY_RECORD_START' | 'SAVE_ENTITY_RECORD_FINISH';
			recordId?: RecordKey;
			/** The fields that the save sends. */
			record?: EntityRecord;
			error?: unknown;
			isAutosave: boolean;
	  }
	| {
			type: 'DELETE_ENTITY_RECORD_START' | 'DELETE_ENTITY_RECORD_FINISH';
			recordId: RecordKey;
			error?: unknown;
	  }
);

/** All actions that the store's reducer handles. */
export type Action =
	| EntityAction
	| { type: 'ADD_ENTITIES'; entities: readonly EntityConfig[] }
	| { type: 'UNDO' | 'REDO'; record: UndoRecord }
	| { type: 'RECEIVE_TERMS'; taxonomy: string; terms: unknown }
	| { type: 'RECEIVE_TAXONOMIES'; taxonomies: readonly EntityRecord[] }
	| { type: 'RECEIVE_USER_QUERY'; users: readonly EntityRecord[]; queryID: string }
	| { type: 'RECEIVE_CURRENT_USER'; currentUser: EntityRecord }
	| { type: 'RECEIVE_CURRENT_THEME'; currentTheme: EntityRecord }
	| { type: 'RECEIVE_CURRENT_GLOBAL_STYLES_ID'; id: RecordKey }
	| { type: 'RECEIVE_THEME_GLOBAL_STYLES'; stylesheet: string; globalStyles: EntityRecord }
	| {
			type: 'RECEIVE_THEME_GLOBAL_STYLE_VARIATIONS';
			stylesheet: string;
			variations: readonly EntityRecord[];
	  }
	| {
			type: 'RECEIVE_THEME_GLOBAL_STYLE_REVISIONS';
			currentId: RecordKey;
			revisions: readonly EntityRecord[] | undefined;
	  }
	| { type: 'RECEIVE_EMBED_PREVIEW'; url: string; preview: EntityRecord | false }
	| { type: 'RECEIVE_USER_PERMISSION'; key: string; isAllowed: boolean }
	| { type: 'RECEIVE_AUTOSAVES'; postId: RecordKey; autosaves: readonly EntityRecord[] }
	| { type: 'RECEIVE_BLOCK_PATTERNS'; patterns: readonly EntityRecord[] }
	| { type: 'RECEIVE_BLOCK_PATTERN_CATEGORIES'; categories: readonly EntityRecord[] }
	| { type: 'RECEIVE_USER_PATTERN_CATEGORIES'; patternCategories: readonly EntityRecord[] }
	| { type: 'RECEIVE_NAVIGATION_FALLBACK_ID'; fallbackId: RecordKey | undefined }
	| { type: 'RECEIVE_DEFAULT_TEMPLATE'; query: EntityRecord; templateId: RecordKey }
	| { type: 'FORGET_SITE' }
	| { type: 'DO_NOTHING' };

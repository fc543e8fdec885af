import type { SyncConfig } from '@veltrane/sync';
import type { Access } from './has-readers';

/** A record as the server sends it. Its fields depend on the entity, so they aren't typed here. */
// oxlint-disable-next-line typescript/no-explicit-any
export type EntityRecord = Record<string, any>;

/**
 * The key of a record. The number 5 and the text "5" are the same key. If an entity has only one record, such
 * as the site's settings, this record has no key: wherever a key is optional, leaving it out means that
 * record.
 */
export type RecordKey = string | number;

/** A set of field names. */
type Fields = Readonly<Record<string, boolean>>;

/** Describes one kind of record: where the server keeps it and how its fields are edited. */
export interface EntityConfig {
	readonly kind: string;
	readonly name: string;
	readonly label?: string;
	/** The path of the collection. The path of a record consists of this path and the record's key. */
	readonly baseURL?: string;
	/** Query arguments for every request that reads records. */
	readonly baseURLParams?: Readonly<Record<string, string>>;
	/** The field that identifies a record; "id" when absent. */
	readonly key?: string;
	/** The name of the collection, such as "mediaItems". */
	readonly plural?: string;
	/** Fields that the server sends in a `raw` form, which is edited, beside a rendered one. */
	readonly rawAttributes?: readonly string[];
	/** Fields that are edited here and never sent. */
	readonly transientEdits?: Fields;
	/** Fields that are objects, and whose edits contain only the members that change. */
	readonly mergedEdits?: Fields;
	/**
	 * Fields that say who can read a record, and when. Only a choice of the user changes them: undo and redo
	 * leave them alone. Other editors get the new values when they are saved, and `prepareSave` decides which
	 * save that is.
	 */
	readonly accessFields?: readonly (keyof Access)[];
	/** Whether the server sends the collection in pages, with totals. */
	readonly supportsPagination?: boolean;
	readonly getTitle?: (record: EntityRecord) => string;
	/** Returns the path of a record's revisions, or of one of them. */
	readonly getRevisionsUrl?: (recordKey: RecordKey, revisionKey?: RecordKey) => string;
	/** The field that identifies a revision; "id" when absent. */
	readonly revisionKey?: string;
	/** Returns what a save sends in addition to the edits. */
	readonly __unstablePrePersist?: (
		persistedRecord: EntityRecord | undefined,
		edits: EntityRecord,
	) => EntityRecord;
	readonly __unstable_rest_base?: string;
	/** Whether the records exist only in this store and are never sent to the server. */
	readonly __experimentalNoFetch?: boolean;
	readonly syncConfig?: SyncConfig;
	readonly syncObjectType?: string;
	readonly getSyncObjectId?: (recordKey: RecordKey) => string;
	readonly meta?: { readonly labels?: Readonly<Record<string, string>> };
}

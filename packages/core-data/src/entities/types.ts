import type { SyncConfig } from '@veltrane/sync';
import type { Access } from './has-readers';

/** Shaped by the server; who asks for a record knows its fields. */
// oxlint-disable-next-line typescript/no-explicit-any
export type EntityRecord = Record<string, any>;

/**
 * A number and its text name the same record. What is the only record of its entity, as the site's settings
 * are, has no key: wherever a key is optional, leaving it out means that record.
 */
export type RecordKey = string | number;

/** A set of fields. */
type Fields = Readonly<Record<string, boolean>>;

/** Describes one kind of record: where the server keeps it and how its fields are edited. */
export interface EntityConfig {
	readonly kind: string;
	readonly name: string;
	readonly label?: string;
	/** The route of the collection; a record stands under it by its key. */
	readonly baseURL?: string;
	/** Goes with every read. */
	readonly baseURLParams?: Readonly<Record<string, string>>;
	/** The field that identifies a record; "id" when absent. */
	readonly key?: string;
	/** What the collection is called. */
	readonly plural?: string;
	/** Fields that the server sends in a `raw` form, which is edited, beside a rendered one. */
	readonly rawAttributes?: readonly string[];
	/** Fields that are edited here and never sent. */
	readonly transientEdits?: Fields;
	/** Fields whose edits name only the members that change. */
	readonly mergedEdits?: Fields;
	/**
	 * Fields that say who reads a record, and when. They are chosen, and no text: undo and redo leave them
	 * alone, others hear of them when they are saved, and `prepareSave` says when that is.
	 */
	readonly accessFields?: readonly (keyof Access)[];
	/** Whether the collection comes page by page, with totals. */
	readonly supportsPagination?: boolean;
	readonly getTitle?: (record: EntityRecord) => string;
	/** The route of a record's revisions, or of one of them. */
	readonly getRevisionsUrl?: (recordKey: RecordKey, revisionKey?: RecordKey) => string;
	/** The field that identifies a revision; "id" when absent. */
	readonly revisionKey?: string;
	/** What a save sends besides the edits. */
	readonly __unstablePrePersist?: (
		persistedRecord: EntityRecord | undefined,
		edits: EntityRecord,
	) => EntityRecord;
	readonly __unstable_rest_base?: string;
	/** The records live in this store alone. */
	readonly __experimentalNoFetch?: boolean;
	readonly syncConfig?: SyncConfig;
	readonly syncObjectType?: string;
	readonly getSyncObjectId?: (recordKey: RecordKey) => string;
	readonly meta?: { readonly labels?: Readonly<Record<string, string>> };
}

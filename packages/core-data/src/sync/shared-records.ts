import type { SyncProvider } from '@veltrane/sync';
import type { Args } from '../actions/thunk';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { writeContent } from '../post-content/edit-blocks';
import type { Action } from '../state/actions';
import { mapValues } from '../state/same-or-changed';
import { loadSyncProvider } from './load-provider';

/** An entity whose records can be shared. */
type SharedEntity = EntityConfig &
	Required<Pick<EntityConfig, 'syncConfig' | 'syncObjectType' | 'getSyncObjectId'>>;

export const canBeShared = (entity: EntityConfig): entity is SharedEntity =>
	Boolean(entity.syncConfig && entity.syncObjectType && entity.getSyncObjectId);

/** What is edited and not saved yet is shared too, beside the record. */
const editsOf = (objectType: string) => `${objectType}--edit`;

/** There once entities that can be shared are known. */
let provider: SyncProvider | undefined;

/** Tells how records of these entities are shared. */
export async function registerSharedEntities(entities: readonly EntityConfig[]): Promise<void> {
	provider ??= await loadSyncProvider();
	for (const { syncConfig, syncObjectType } of entities.filter(canBeShared)) {
		const { fetch: _fetch, ...editsConfig } = syncConfig;
		provider.register(syncObjectType, syncConfig);
		provider.register(editsOf(syncObjectType), editsConfig);
	}
}

/** Set while edits of this editor go into their document, which tells of them as of any others. */
let isSharing = false;

/** The edits that a document's fields stand for. */
function readEdits({ blocks, ...fields }: EntityRecord): EntityRecord {
	if (blocks) {
		// To be saved by whoever has them open, and they leave the caret where it is now.
		return { ...fields, blocks, content: writeContent, selection: undefined };
	}
	// Blocks that somebody has saved stay for now, those of another text don't.
	return 'content' in fields ? { ...fields, blocks: undefined } : fields;
}

/** Receives the record, and the edits of others, now and whenever somebody changes them. */
export async function followSharedRecord(
	{ select, resolveSelect, dispatch }: Args,
	{ kind, name, syncObjectType, getSyncObjectId }: SharedEntity,
	recordId: RecordKey | undefined,
): Promise<void> {
	provider ??= await loadSyncProvider();
	const objectId = getSyncObjectId(recordId ?? '');
	const { id: userId } = await resolveSelect.getCurrentUser().catch(() => ({}) as EntityRecord);
	const user = userId && String(userId);
	const edit = (edits: EntityRecord) =>
		dispatch<Action>({ type: 'EDIT_ENTITY_RECORD', kind, name, recordId, edits });

	const readContent = () => select.getRawEntityRecord(kind, name, recordId)?.content;
	/** Blocks that nobody has to save any more are shown as long as they are the record's. */
	const dropOldBlocks = () => {
		const { blocks, content } = select.getEntityRecordEdits(kind, name, recordId) ?? {};
		if (blocks && content === undefined && writeContent({ blocks }) !== readContent()) {
			edit({ blocks: undefined });
		}
	};
	await provider.bootstrap(
		syncObjectType,
		objectId,
		(record) => {
			const former = readContent();
			dispatch.receiveEntityRecords(kind, name, record);
			if (!isSharing && readContent() !== former) {
				dropOldBlocks();
			}
		},
		{
			user,
			// What documents leave out is known here all the same.
			onFetch: (record) => dispatch.receiveEntityRecords(kind, name, record),
		},
	);
	let known: EntityRecord = {};
	await provider.bootstrap(
		editsOf(syncObjectType),
		objectId,
		(fields) => {
			const { blocks: _shown, ...former } = known;
			known = readEdits(fields);
			if (!isSharing) {
				edit({ ...mapValues(former, () => undefined), ...known });
				if ('content' in former && !('content' in known)) {
					dropOldBlocks();
				}
			}
		},
		{ user },
	);
}

/** Writes into documents what this editor has. */
function share(write: () => Promise<unknown>): Promise<unknown> {
	isSharing = true;
	const written = write();
	isSharing = false;
	return written;
}

/**
 * Gives edits to everybody else who has the record open; fails when it isn't shared. At once: what others
 * write in the meantime would be taken for older.
 */
export async function shareEdits(
	{ syncObjectType, getSyncObjectId }: SharedEntity,
	recordId: RecordKey | undefined,
	edits: EntityRecord,
): Promise<void> {
	if (!provider) {
		throw new Error('Nothing is shared yet.');
	}
	const { update } = provider;
	await share(() => update(editsOf(syncObjectType), getSyncObjectId(recordId ?? ''), edits));
}

/**
 * Gives a saved record to everybody who has it open, and takes back the edits that this settles: kept any
 * longer, they would lie over what the record becomes elsewhere.
 */
export async function shareSave(
	entity: SharedEntity,
	recordId: RecordKey,
	record: EntityRecord,
	settled: readonly string[],
): Promise<void> {
	const fields = settled.includes('content') ? [...settled, 'blocks'] : settled;
	const { syncObjectType, getSyncObjectId } = entity;
	await Promise.all([
		share(async () => provider?.update(syncObjectType, getSyncObjectId(recordId), record)),
		shareEdits(entity, recordId, Object.fromEntries(fields.map((field) => [field, undefined]))),
	]);
}

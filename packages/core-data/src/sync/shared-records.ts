import type { Args } from '../actions/thunk';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { writeContent } from '../post-content/edit-blocks';
import type { Action } from '../state/actions';
import { loadSyncProvider } from './load-provider';

/** An entity whose records can be shared. */
type SharedEntity = EntityConfig &
	Required<Pick<EntityConfig, 'syncConfig' | 'syncObjectType' | 'getSyncObjectId'>>;

export const canBeShared = (entity: EntityConfig): entity is SharedEntity =>
	Boolean(entity.syncConfig && entity.syncObjectType && entity.getSyncObjectId);

/** What is edited and not saved yet is shared too, beside the record. */
const editsOf = (objectType: string) => `${objectType}--edit`;

/** Tells how records of these entities are shared. */
export async function registerSharedEntities(entities: readonly EntityConfig[]): Promise<void> {
	const provider = await loadSyncProvider();
	for (const { syncConfig, syncObjectType } of entities.filter(canBeShared)) {
		const { fetch: _fetch, ...editsConfig } = syncConfig;
		provider.register(syncObjectType, syncConfig);
		provider.register(editsOf(syncObjectType), editsConfig);
	}
}

/** Set while edits of this editor go into their document, which tells of them as of any others. */
let isSharing = false;

/** Receives the record, and the edits of others, now and whenever somebody changes them. */
export async function followSharedRecord(
	dispatch: Args['dispatch'],
	{ kind, name, syncObjectType, getSyncObjectId }: SharedEntity,
	recordId: RecordKey | undefined,
): Promise<void> {
	const provider = await loadSyncProvider();
	const objectId = getSyncObjectId(recordId ?? '');
	await provider.bootstrap(syncObjectType, objectId, (record) =>
		dispatch.receiveEntityRecords(kind, name, record),
	);
	await provider.bootstrap(editsOf(syncObjectType), objectId, ({ blocks, ...fields }) => {
		if (!isSharing) {
			// Blocks that somebody has saved are shown as they are. Others are to be saved by whoever has them
			// open, and leave the caret where it is now.
			const edits = blocks
				? { ...fields, blocks, content: writeContent, selection: undefined }
				: fields;
			dispatch<Action>({ type: 'EDIT_ENTITY_RECORD', kind, name, recordId, edits });
		}
	});
}

/** Gives edits to everybody else who has the record open; fails when it isn't shared. */
export async function shareEdits(
	{ syncObjectType, getSyncObjectId }: SharedEntity,
	recordId: RecordKey | undefined,
	edits: EntityRecord,
): Promise<void> {
	const provider = await loadSyncProvider();
	isSharing = true;
	const update = provider.update(editsOf(syncObjectType), getSyncObjectId(recordId ?? ''), edits);
	isSharing = false;
	await update;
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
	const provider = await loadSyncProvider();
	await provider.update(entity.syncObjectType, entity.getSyncObjectId(recordId), record);
	const fields = settled.includes('content') ? [...settled, 'blocks'] : settled;
	await shareEdits(entity, recordId, Object.fromEntries(fields.map((field) => [field, undefined])));
}

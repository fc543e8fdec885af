import type { Args } from '../actions/thunk';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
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

/** Receives the record and its edits, now and whenever somebody changes them. */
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
	await provider.bootstrap(editsOf(syncObjectType), objectId, (edits) =>
		dispatch<Action>({ type: 'EDIT_ENTITY_RECORD', kind, name, recordId, edits }),
	);
}

/** Gives edits to everybody who has the record open, this editor included. */
export async function shareEdits(
	{ syncObjectType, getSyncObjectId }: SharedEntity,
	recordId: RecordKey | undefined,
	edits: EntityRecord,
): Promise<void> {
	const provider = await loadSyncProvider();
	await provider.update(editsOf(syncObjectType), getSyncObjectId(recordId ?? ''), edits);
}

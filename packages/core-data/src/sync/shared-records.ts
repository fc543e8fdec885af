import { EMPTY_ARRAY } from '@veltrane/data';
import type { SyncProvider } from '@veltrane/sync';
import type { Args } from '../actions/thunk';
import { plainRecordSync } from '../entities/sync-config';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { writeContent } from '../post-content/edit-blocks';
import { getContentBlocks } from '../post-content/parsed-content';
import { getFirstVersion } from '../queried-data/receive';
import type { Action } from '../state/actions';
import { mapValues, omitKeys } from '../state/same-or-changed';
import { loadSyncProvider } from './load-provider';
import { SharedBlocks, type SiteVersion } from './shared-blocks';
import type { SharedDocument } from './shared-text';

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

/** A record that is open here, with what others make of it. */
interface OpenRecord {
	share: (edits: EntityRecord) => void;
	shareSave: (record: EntityRecord, settled: readonly string[]) => void;
}

const openRecords = new Map<string, OpenRecord>();

const nameRecord = (
	{ syncObjectType, getSyncObjectId }: SharedEntity,
	recordId: RecordKey | undefined,
): string => `${syncObjectType} ${getSyncObjectId(recordId ?? '')}`;

/** Receives the record, and the edits of others, now and whenever somebody changes them. */
export async function followSharedRecord(
	{ select, resolveSelect, dispatch }: Args,
	entity: SharedEntity,
	recordId: RecordKey | undefined,
): Promise<void> {
	provider ??= await loadSyncProvider();
	const { bootstrap, update } = provider;
	const { kind, name, syncObjectType, getSyncObjectId, accessFields = [] } = entity;
	const record = [kind, name, recordId] as const;
	const objectId = getSyncObjectId(recordId ?? '');
	const { id: userId } = await resolveSelect.getCurrentUser().catch(() => ({}) as EntityRecord);
	const user = userId && String(userId);

	/** There once it is joined to its copies. */
	let document: SharedDocument | undefined = undefined;
	let blocks: SharedBlocks | undefined;
	let known: EntityRecord = {};
	/** Set while edits of this editor go into a document, which tells of them as of any others. */
	let isSharing = false;
	/** Others have written while somebody here was writing the record's text. */
	let isBehind = false;

	function readSite(): SiteVersion | undefined {
		const {
			content,
			modified,
			modified_gmt: time = modified,
		} = select.getRawEntityRecord(...record) ?? {};
		const stored = select.getEntityRecord(...record);
		const text = typeof content === 'string' ? content : '';
		return (
			stored && {
				time: time ?? '',
				text,
				get blocks() {
					return text ? getContentBlocks(getFirstVersion(stored), text) : (EMPTY_ARRAY as never[]);
				},
			}
		);
	}

	/** Compares what is shared with what the site has. */
	function receiveSite(): void {
		const site = readSite();
		if (!document || !site) {
			return;
		}
		if (blocks) {
			blocks.receive(site);
			return;
		}
		blocks = new SharedBlocks(document, site);
		blocks.receive(site);
		const shown = select.getEntityBlocks(kind, name, recordId ?? '');
		if (shown !== site.blocks) {
			// Somebody has been writing since before the document was there.
			blocks.change(shown, site.blocks);
		}
	}

	/** Shows what everybody has made of the record. */
	function receiveEdits(): void {
		if (!document) {
			return;
		}
		const former = known;
		known = omitKeys(plainRecordSync.fromCRDTDoc(document), accessFields);
		if (isSharing) {
			return;
		}
		const own = select.getEntityRecordEdits(...record) ?? {};
		const edits: EntityRecord = { ...mapValues(former, () => undefined), ...known };
		isBehind = typeof own.content === 'string' && own.content !== writeContent(own);
		if (blocks && !isBehind) {
			const shown = blocks.read();
			if (shown !== select.getEntityBlocks(kind, name, recordId ?? '')) {
				// The caret stays where it is now.
				Object.assign(edits, { blocks: shown, selection: undefined });
			}
			edits.content = blocks.isSaved(shown) ? undefined : (own.content ?? writeContent);
		}
		if (Object.entries(edits).some(([field, value]) => value !== own[field])) {
			dispatch<Action>({ type: 'EDIT_ENTITY_RECORD', kind, name, recordId, edits });
		}
	}

	function write(changes: () => void): void {
		isSharing = true;
		changes();
		isSharing = false;
	}

	await bootstrap(
		syncObjectType,
		objectId,
		(received) => {
			dispatch.receiveEntityRecords(kind, name, received);
			if (!blocks || blocks.isEmpty) {
				receiveSite();
			}
		},
		{
			user,
			onFetch(fetched) {
				// What documents leave out is known here all the same.
				dispatch.receiveEntityRecords(kind, name, fetched);
				receiveSite();
				receiveEdits();
			},
		},
	);
	document = await bootstrap(editsOf(syncObjectType), objectId, receiveEdits, { user });
	receiveSite();
	receiveEdits();

	openRecords.set(nameRecord(entity, recordId), {
		share({ blocks: changed, content: _written, selection: _own, ...fields }) {
			write(() => {
				// Others would publish with their next save what somebody here is about to choose.
				void update(editsOf(syncObjectType), objectId, omitKeys(fields, accessFields));
				if (changed) {
					blocks?.change(changed);
				}
			});
			if (isBehind && changed) {
				queueMicrotask(receiveEdits);
			}
		},
		shareSave(saved, settled) {
			const { blocks: shown } = select.getEntityRecordEdits(...record) ?? {};
			const sent =
				shown && settled.includes('content') ? writeContent({ blocks: shown }) : undefined;
			const fields = settled.filter((field) => field !== 'content');
			write(() => {
				void update(syncObjectType, objectId, saved);
				void update(
					editsOf(syncObjectType),
					objectId,
					Object.fromEntries(fields.map((field) => [field, undefined])),
				);
				blocks?.save(readSite()!, sent);
			});
		},
	});
}

function findRecord(entity: SharedEntity, recordId: RecordKey | undefined): OpenRecord {
	const record = openRecords.get(nameRecord(entity, recordId));
	if (!record) {
		throw new Error('The record isn’t shared yet.');
	}
	return record;
}

/**
 * Gives edits to everybody else who has the record open; fails when it isn't shared. At once: what others
 * write in the meantime would be taken for older.
 */
export async function shareEdits(
	entity: SharedEntity,
	recordId: RecordKey | undefined,
	edits: EntityRecord,
): Promise<void> {
	findRecord(entity, recordId).share(edits);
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
	findRecord(entity, recordId).shareSave(record, settled);
}

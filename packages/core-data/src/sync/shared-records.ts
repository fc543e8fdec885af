import { EMPTY_ARRAY } from '@veltrane/data';
import type { SyncProvider } from '@veltrane/sync';
import { dequal } from 'dequal/lite';
import type { Args } from '../actions/thunk';
import { plainRecordSync } from '../entities/sync-config';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { writeContent } from '../post-content/edit-blocks';
import { getContentBlocks } from '../post-content/parsed-content';
import { getFirstVersion } from '../queried-data/receive';
import type { Action } from '../state/actions';
import { mapValues } from '../state/same-or-changed';
import { loadSyncProvider } from './load-provider';
import { SharedPost, type SiteVersion } from './shared-post';
import type { SharedDocument } from './shared-text';
import type { Texts } from './shown-list';

/** An entity whose records can be shared. */
type SharedEntity = EntityConfig &
	Required<Pick<EntityConfig, 'syncConfig' | 'syncObjectType' | 'getSyncObjectId'>>;

export const canBeShared = (entity: EntityConfig): entity is SharedEntity =>
	Boolean(entity.syncConfig && entity.syncObjectType && entity.getSyncObjectId);

/** Names the documents of edits that aren't saved yet: those are shared beside the records. */
const editsOf = (objectType: string) => `${objectType}--edit`;

/** Set once there are entities whose records can be shared. */
let provider: SyncProvider | undefined;

/** Tells the provider how records of these entities are shared. */
export async function registerSharedEntities(entities: readonly EntityConfig[]): Promise<void> {
	provider ??= await loadSyncProvider();
	for (const { syncConfig, syncObjectType } of entities.filter(canBeShared)) {
		const { fetch: _fetch, ...editsConfig } = syncConfig;
		provider.register(syncObjectType, syncConfig);
		provider.register(editsOf(syncObjectType), editsConfig);
	}
}

/**
 * The fields that people share. Of a post, these are its texts and their footnotes: all else is somebody's choice, and
 * saved with the rights of that one alone. Of other records, they are all fields.
 */
function pickShared({ rawAttributes }: EntityConfig, fields: EntityRecord): EntityRecord {
	if (!rawAttributes) return fields;
	const footnotes: unknown = fields.meta?.footnotes;
	return {
		...Object.fromEntries(
			Object.entries(fields).filter(([field]) => rawAttributes.includes(field)),
		),
		...(typeof footnotes === 'string' && { meta: { footnotes } }),
	};
}

/** What can be done with a shared record that is open here. */
interface OpenRecord {
	share: (edits: EntityRecord) => void;
	shareSave: (record: EntityRecord, settled: readonly string[], stored: Texts) => void;
	catchUp: (fields: readonly string[]) => Promise<EntityRecord>;
}

const openRecords = new Map<string, OpenRecord>();

const nameRecord = (
	{ syncObjectType, getSyncObjectId }: SharedEntity,
	recordId: RecordKey | undefined,
): string => `${syncObjectType} ${getSyncObjectId(recordId ?? '')}`;

/** Receives the record and everybody's edits, now and after each change. */
export async function followSharedRecord(
	{ select, resolveSelect, dispatch }: Args,
	entity: SharedEntity,
	recordId: RecordKey | undefined,
): Promise<void> {
	provider ??= await loadSyncProvider();
	const { bootstrap, update } = provider;
	const { kind, name, syncConfig, syncObjectType, getSyncObjectId } = entity;
	const { rawAttributes = [] } = entity;
	const record = [kind, name, recordId] as const;
	const objectId = getSyncObjectId(recordId ?? '');
	const { id: userId } = await resolveSelect.getCurrentUser().catch(() => ({}) as EntityRecord);
	const user = userId && String(userId);

	/** The document of the edits, once it is joined to the copies of others. */
	let document: SharedDocument | undefined = undefined;
	let post: SharedPost | undefined;
	let known: EntityRecord = {};
	/** Set while this editor writes into a document, which reports that like the changes of others. */
	let isSharing = false;
	/** Set while somebody here writes the post as HTML: its blocks may lack what others write. */
	let isBehind = false;

	/** The texts beside the blocks, such as the title. They are shared letter by letter too. */
	const pickWords = (fields: EntityRecord): Record<string, string> =>
		Object.fromEntries(
			Object.entries(fields).filter(
				([field, value]) =>
					field !== 'content' && rawAttributes.includes(field) && typeof value === 'string',
			),
		);

	function readSite(): SiteVersion | undefined {
		const raw = select.getRawEntityRecord(...record) ?? {};
		const { content, modified, modified_gmt: time = modified } = raw;
		const stored = select.getEntityRecord(...record);
		const text = typeof content === 'string' ? content : '';
		return (
			stored && {
				time: time ?? '',
				text,
				words: pickWords(raw),
				get blocks() {
					return text ? getContentBlocks(getFirstVersion(stored), text) : (EMPTY_ARRAY as never[]);
				},
			}
		);
	}

	/** Tells the shared post what the site has. */
	function receiveSite(): void {
		const site = readSite();
		if (!document || !site) {
			return;
		}
		if (post) {
			post.receive(site);
			return;
		}
		// Somebody here may have written before the document was there. `receiveEdits` then shows what that has.
		const blocks = select.getEntityBlocks(kind, name, recordId ?? '');
		const words = pickWords(select.getEntityRecordEdits(...record) ?? {});
		post = new SharedPost(document, site);
		post.receive(site);
		if (blocks !== site.blocks || Object.keys(words).length > 0) {
			post.change({ blocks, words }, site);
		}
	}

	/** The post's meta as it is chosen here, with everybody's footnotes; nothing where the site has the same. */
	function joinMeta({ meta: own }: EntityRecord): EntityRecord | undefined {
		const { meta: stored } = select.getRawEntityRecord(...record) ?? {};
		const footnotes: unknown = known.meta?.footnotes ?? stored?.footnotes;
		const meta = { ...stored, ...own, footnotes };
		if (dequal(meta, { ...stored, footnotes: stored?.footnotes })) return undefined;
		return dequal(meta, own) ? own : meta;
	}

	/** Shows the record as everybody has it. */
	function receiveEdits(): void {
		if (!document) {
			return;
		}
		const former = known;
		known = pickShared(entity, plainRecordSync.fromCRDTDoc(document));
		if (isSharing) {
			return;
		}
		const own = select.getEntityRecordEdits(...record) ?? {};
		const edits: EntityRecord = { ...mapValues(former, () => undefined), ...known };
		if (rawAttributes.length > 0 && 'meta' in edits) edits.meta = joinMeta(own);
		isBehind = typeof own.content === 'string' && !own.blocks;
		if (post && !isBehind) {
			const { blocks, words } = post.read();
			if (blocks !== select.getEntityBlocks(kind, name, recordId ?? '')) {
				// The caret stays where it is.
				Object.assign(edits, { blocks, selection: undefined });
			}
			edits.content = post.hasSaved(blocks) ? undefined : writeContent;
			const { words: saved = {} } = readSite() ?? {};
			for (const [field, text] of Object.entries(words)) {
				// An earlier edition may have shared the text as a whole, which then holds.
				edits[field] ??= text === saved[field] ? undefined : text;
			}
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
			if (!post || post.isEmpty) {
				receiveSite();
			}
			receiveEdits();
		},
		{
			user,
			onFetch(fetched) {
				// Documents leave out some fields, such as the password.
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
		share({ blocks, content: _written, selection: _own, ...fields }) {
			const { words: saved = {} } = (post && readSite()) ?? {};
			const written = Object.keys(saved).filter((field) => field in fields);
			write(() => {
				// A text that an earlier edition has shared as a whole would hide this one.
				const whole = Object.fromEntries(written.map((field) => [field, undefined]));
				const others = { ...pickShared(entity, fields), ...whole };
				void update(editsOf(syncObjectType), objectId, others);
				// Without a value, the text is again the one that the site has.
				const words = written.map((field) => [field, fields[field] ?? saved[field]]);
				post?.change({ blocks, words: Object.fromEntries(words) });
			});
			if (isBehind && blocks) {
				queueMicrotask(receiveEdits);
			}
		},
		async catchUp(fields) {
			// What somebody writes as HTML reaches the others with its save.
			post?.change({ blocks: select.getEntityBlocks(kind, name, recordId ?? '') });
			// Where the site doesn't answer, nothing is saved: that could take off the site what nobody here knows of.
			const fetched = await syncConfig.fetch?.(objectId);
			if (fetched) {
				dispatch.receiveEntityRecords(kind, name, fetched);
				receiveSite();
				receiveEdits();
			}
			return post?.send(fields) ?? {};
		},
		shareSave(saved, settled, stored) {
			const fields = settled.filter((field) => field !== 'content');
			write(() => {
				void update(syncObjectType, objectId, saved);
				void update(
					editsOf(syncObjectType),
					objectId,
					Object.fromEntries(fields.map((field) => [field, undefined])),
				);
				post?.save(readSite()!, stored);
			});
			receiveEdits();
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
 * Gives edits to everybody else who has the record open; fails when it isn't shared. It waits for nothing: what others
 * wrote meanwhile would count as older than the edits.
 */
export async function shareEdits(
	entity: SharedEntity,
	recordId: RecordKey | undefined,
	edits: EntityRecord,
): Promise<void> {
	findRecord(entity, recordId).share(edits);
}

/**
 * Asks the site what was saved from a phone, or while the line to others was away: a save of these fields would take that
 * off the site. Resolves to the texts among the fields, as everybody has them now.
 */
export async function catchUp(
	entity: SharedEntity,
	recordId: RecordKey,
	fields: readonly string[],
): Promise<EntityRecord> {
	return openRecords.get(nameRecord(entity, recordId))?.catchUp(fields) ?? {};
}

/**
 * Gives a saved record to everybody who has it open, and takes back the edits that the save has settled: they would hide
 * what others save later.
 */
export async function shareSave(
	entity: SharedEntity,
	recordId: RecordKey,
	record: EntityRecord,
	settled: readonly string[],
	stored: Texts,
): Promise<void> {
	findRecord(entity, recordId).shareSave(record, settled, stored);
}

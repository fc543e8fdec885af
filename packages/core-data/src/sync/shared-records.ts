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
import { isSyncOn } from './switches';

/** The configuration of an entity whose records can be shared. */
type SharedEntity = EntityConfig &
	Required<Pick<EntityConfig, 'syncConfig' | 'syncObjectType' | 'getSyncObjectId'>>;

export const canBeShared = (entity: EntityConfig): entity is SharedEntity =>
	Boolean(entity.syncConfig && entity.syncObjectType && entity.getSyncObjectId);

/** Whether the records of this entity are shared with other editors on this page. */
export const isShared = (entity: EntityConfig): entity is SharedEntity =>
	isSyncOn() && canBeShared(entity);

/**
 * Returns the object type of the documents that contain unsaved edits. The saved records are shared in
 * documents of their own.
 */
const editsOf = (objectType: string) => `${objectType}--edit`;

/** The page's sync provider, once it is loaded. */
let provider: SyncProvider | undefined;

/** Registers how records of these entities are shared, so that they can be opened. */
export async function registerSharedEntities(entities: readonly EntityConfig[]): Promise<void> {
	provider ??= await loadSyncProvider();
	for (const { syncConfig, syncObjectType } of entities.filter(canBeShared)) {
		const { fetch: _fetch, ...editsConfig } = syncConfig;
		provider.register(syncObjectType, syncConfig);
		provider.register(editsOf(syncObjectType), editsConfig);
	}
}

/**
 * Returns the fields that are shared with other editors. For a post, these are only its texts and footnotes:
 * any other field is the choice of one user, and is saved with the rights of this user alone. For other
 * records, all fields are shared.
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

/** The functions for a shared record that is open in this editor. */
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

/**
 * Opens a shared record. From then on, the store receives the record and the edits of all editors after each
 * change.
 */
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

	/**
	 * The shared document with the unsaved edits. Undefined until it is connected to the copies of other
	 * editors.
	 */
	let document: SharedDocument | undefined = undefined;
	let post: SharedPost | undefined;
	let known: EntityRecord = {};
	/**
	 * Whether this editor is writing into a document at the moment. The document reports this like a change
	 * of another editor, but the store has the change already.
	 */
	let isSharing = false;
	/** Whether the user is editing the post as HTML. Its blocks may then lack what others have written. */
	let isBehind = false;

	/**
	 * Returns the post's texts except for its content, such as the title. Like the blocks, they are shared
	 * letter by letter.
	 */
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
					return typeof content === 'string'
						? getContentBlocks(getFirstVersion(stored), content)
						: (EMPTY_ARRAY as never[]);
				},
			}
		);
	}

	/** Gives the shared post the version that the site has. On the first call, the shared post is created. */
	function receiveSite(): void {
		const site = readSite();
		if (!document || !site) {
			return;
		}
		if (post) {
			post.receive(site);
			return;
		}
		// The user may have edited the post before the document was connected. So these edits are written
		// into the document now, and `receiveEdits` then shows them together with those of other editors.
		const blocks = select.getEntityBlocks(kind, name, recordId ?? '');
		const words = pickWords(select.getEntityRecordEdits(...record) ?? {});
		post = new SharedPost(document, site);
		post.receive(site);
		if (blocks !== site.blocks || Object.keys(words).length > 0) {
			post.change({ blocks, words }, site);
		}
	}

	/**
	 * Returns the edit of the post's `meta`: the fields that were edited here, and the footnotes of all
	 * editors. Returns undefined if the site has the same values.
	 */
	function joinMeta({ meta: own }: EntityRecord): EntityRecord | undefined {
		const { meta: stored } = select.getRawEntityRecord(...record) ?? {};
		const footnotes: unknown = known.meta?.footnotes ?? stored?.footnotes;
		const meta = { ...stored, ...own, footnotes };
		if (dequal(meta, { ...stored, footnotes: stored?.footnotes })) return undefined;
		return dequal(meta, own) ? own : meta;
	}

	/** Updates the record in the store to the edits of all editors. */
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
				// No selection is set, so that the caret stays where it is.
				Object.assign(edits, { blocks, selection: undefined });
			}
			edits.content = post.hasSaved(blocks) ? undefined : writeContent;
			const { words: saved = {} } = readSite() ?? {};
			for (const [field, text] of Object.entries(words)) {
				// An editor of an earlier version shares the text as a whole. It is then among the edits
				// already, and isn't replaced.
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
				// The store gets the record from the server's answer, as documents leave out some fields,
				// such as the password.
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
				// An editor of an earlier version may have shared one of these texts as a whole. This copy is
				// removed, as it would hide the new text.
				const whole = Object.fromEntries(written.map((field) => [field, undefined]));
				const others = { ...pickShared(entity, fields), ...whole };
				void update(editsOf(syncObjectType), objectId, others);
				// If the edit of a text was removed, its value is undefined, and the shared text becomes the
				// one that the site has.
				const words = written.map((field) => [field, fields[field] ?? saved[field]]);
				post?.change({ blocks, words: Object.fromEntries(words) });
			});
			if (isBehind && blocks) {
				queueMicrotask(receiveEdits);
			}
		},
		async catchUp(fields) {
			// While the user edits the post as HTML, its blocks aren't shared. So other editors get the
			// changes now, before the post is saved.
			post?.change({ blocks: select.getEntityBlocks(kind, name, recordId ?? '') });
			// If the site doesn't answer, this rejects and nothing is saved. Otherwise, the save could remove
			// words from the site that no editor has received yet.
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
	if (!select.getRawEntityRecord(...record)) {
		// Neither this browser nor the site has given the record. So the site is asked again, and its error
		// reaches the caller.
		await findRecord(entity, recordId).catchUp([]);
	}
}

function findRecord(entity: SharedEntity, recordId: RecordKey | undefined): OpenRecord {
	const record = openRecords.get(nameRecord(entity, recordId));
	if (!record) {
		throw new Error('The record isn’t shared yet.');
	}
	return record;
}

/**
 * Sends edits to everybody who has the record open. Rejects if the record isn't shared. The edits are written
 * before the function returns: after a delay, they would replace what others have written in the meantime.
 */
export async function shareEdits(
	entity: SharedEntity,
	recordId: RecordKey | undefined,
	edits: EntityRecord,
): Promise<void> {
	findRecord(entity, recordId).share(edits);
}

/**
 * Loads what was saved from a phone, or by an editor without a connection to the others. Without this, a save
 * of these fields would remove it from the site. Resolves to the texts among the fields, with the changes of
 * all editors.
 */
export async function catchUp(
	entity: SharedEntity,
	recordId: RecordKey,
	fields: readonly string[],
): Promise<EntityRecord> {
	return openRecords.get(nameRecord(entity, recordId))?.catchUp(fields) ?? {};
}

/**
 * Sends a saved record to everybody who has it open. The shared edits of the fields in `settled` are removed,
 * as they would hide what others save later.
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

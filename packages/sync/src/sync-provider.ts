import { Doc, applyUpdate, encodeStateAsUpdate } from 'yjs';

/** An object's fields. */
type Fields = Record<string, unknown>;

/** How the objects of a type become shared documents and come back from them. */
export interface SyncConfig {
	/** Gets the object as the server has it. */
	readonly fetch?: (objectId: string) => Promise<Fields>;
	readonly applyChangesToDoc: (document: Doc, changes: Fields) => void;
	readonly fromCRDTDoc: (document: Doc) => Fields;
}

/** Joins a document to a place where it is kept, or to other copies of it; gives what parts them again. */
export type ConnectDocument = (
	objectId: string,
	objectType: string,
	document: Doc,
	user?: string,
) => Promise<() => void | Promise<void>>;

interface BootstrapOptions {
	/** Who opens it: what is kept here of the document is theirs alone. */
	user?: string;
	/** Is told what the server has, once the document says the same. */
	onFetch?: (fields: Fields) => void;
}

/** Objects by type and id, each one a document that several editors share. */
export interface SyncProvider {
	/** Says how the objects of a type are shared; a later call replaces what was said. */
	register: (objectType: string, config: SyncConfig) => void;
	/**
	 * Opens the object's document and reports its content after every change, wherever that was made.
	 * Resolves to the document when it is joined to its copies; the server's data may come later.
	 */
	bootstrap: (
		objectType: string,
		objectId: string,
		onChange: (content: Fields) => void,
		options?: BootstrapOptions,
	) => Promise<Doc>;
	/** Writes changed fields into the object's document. */
	update: (objectType: string, objectId: string, changes: Fields) => Promise<void>;
	/** Ends the reports and what keeps the document here. */
	discard: (objectType: string, objectId: string) => Promise<void>;
}

interface OpenDocument {
	readonly document: Doc;
	readonly report: () => void;
	/** Joins it to its copies; gives what ends keeping it here, if it is kept. */
	readonly joined: Promise<Awaited<ReturnType<ConnectDocument>> | undefined>;
}

const PAUSE = 1000;

/** Resolves once nobody has changed the document for a while. */
const becomeQuiet = (document: Doc) =>
	new Promise<void>((resolve) => {
		const finish = () => {
			document.off('update', wait);
			resolve();
		};
		const wait = () => {
			clearTimeout(timer);
			timer = setTimeout(finish, PAUSE);
		};
		let timer = setTimeout(finish, PAUSE);
		document.on('update', wait);
	});

async function stop({ document, report, joined }: OpenDocument): Promise<void> {
	document.off('update', report);
	const detach = await joined;
	await detach?.();
}

export function createSyncProvider(
	connectLocal: ConnectDocument,
	connectRemote?: ConnectDocument,
): SyncProvider {
	const configs = new Map<string, SyncConfig>();
	const documents = new Map<string, OpenDocument>();
	const keyOf = (objectType: string, objectId: string) => JSON.stringify([objectType, objectId]);

	function configOf(objectType: string): SyncConfig {
		const config = configs.get(objectType);
		if (!config) {
			throw new Error(`Nothing says how objects of the type ${objectType} are shared.`);
		}
		return config;
	}

	function write(objectType: string, document: Doc, changes: Fields): void {
		document.transact(() => configOf(objectType).applyChangesToDoc(document, changes));
	}

	return {
		register(objectType, config) {
			configs.set(objectType, config);
		},

		async bootstrap(objectType, objectId, onChange, { user, onFetch } = {}) {
			const { fetch } = configOf(objectType);
			const key = keyOf(objectType, objectId);
			const former = documents.get(key);

			const document = new Doc();
			const report = () => onChange(configOf(objectType).fromCRDTDoc(document));
			document.on('update', report);
			if (former) {
				// At once: what is written before the copies are there follows on it.
				applyUpdate(document, encodeStateAsUpdate(former.document));
			}
			const join = async () => {
				if (former) {
					// Two documents of one object would report in turns, and can't be joined to the same copies.
					await stop(former);
					former.document.destroy();
				}
				// Who can't keep it, or can't reach the others, has the document all the same.
				const detach = await connectLocal(objectId, objectType, document, user).catch(
					() => undefined,
				);
				await connectRemote?.(objectId, objectType, document).catch(() => undefined);
				return detach;
			};
			const joined = join();
			documents.set(key, { document, report, joined });
			await joined;

			const load = async (): Promise<void> => {
				let isOutdated = false;
				const outdate = () => (isOutdated = true);
				document.on('update', outdate);
				const fields = await fetch?.(objectId).finally(() => document.off('update', outdate));
				if (isOutdated) {
					// Somebody has saved since the server was asked, and may be about to save more.
					await becomeQuiet(document);
					await load();
				} else if (fields) {
					write(objectType, document, fields);
					onFetch?.(fields);
				}
			};
			// Without the server's data, the document is what is kept here and what the others have.
			load().catch(() => {});
			return document;
		},

		async update(objectType, objectId, changes) {
			const opened = documents.get(keyOf(objectType, objectId));
			if (!opened) {
				throw new Error(`Error doc ${objectType} ${objectId} not found`);
			}
			write(objectType, opened.document, changes);
		},

		async discard(objectType, objectId) {
			const opened = documents.get(keyOf(objectType, objectId));
			if (opened) {
				await stop(opened);
			}
		},
	};
}

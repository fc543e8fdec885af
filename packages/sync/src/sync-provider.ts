import { Doc, applyUpdate, encodeStateAsUpdate } from 'yjs';

/** An object's fields. */
type Fields = Record<string, unknown>;

/** How objects of a type are written into shared documents and read from them. */
export interface SyncConfig {
	/** Asks the server for the object. */
	readonly fetch?: (objectId: string) => Promise<Fields>;
	readonly applyChangesToDoc: (document: Doc, changes: Fields) => void;
	readonly fromCRDTDoc: (document: Doc) => Fields;
}

/** Joins a document to a place where it is kept, or to other copies of it. Resolves to a function that parts them. */
export type ConnectDocument = (
	objectId: string,
	objectType: string,
	document: Doc,
	user?: string,
) => Promise<() => void | Promise<void>>;

interface BootstrapOptions {
	/** The person who opens the object: what this browser keeps of it is theirs alone. */
	user?: string;
	/** Is called with what the server has, once the document has that too. */
	onFetch?: (fields: Fields) => void;
}

/** Opens objects by type and id. Each is a document that several editors share. */
export interface SyncProvider {
	/** Says how objects of a type are shared. A later call for the type replaces this one. */
	register: (objectType: string, config: SyncConfig) => void;
	/**
	 * Opens the object's document and reports its content after every change, wherever that was made.
	 * Resolves to the document once it is joined to its copies. What the server has may come later.
	 */
	bootstrap: (
		objectType: string,
		objectId: string,
		onChange: (content: Fields) => void,
		options?: BootstrapOptions,
	) => Promise<Doc>;
	/** Writes changed fields into the object's document. */
	update: (objectType: string, objectId: string, changes: Fields) => Promise<void>;
	/** Ends the reports, and no longer keeps the document in this browser. */
	discard: (objectType: string, objectId: string) => Promise<void>;
}

interface OpenDocument {
	readonly document: Doc;
	readonly report: () => void;
	/** Settles once the document is joined to its copies. Has the function that ends keeping it here, if it is kept. */
	readonly joined: Promise<Awaited<ReturnType<ConnectDocument>> | undefined>;
}

/** In milliseconds. */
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
				// Before anything else: what is written until the document is joined goes on from this.
				applyUpdate(document, encodeStateAsUpdate(former.document));
			}
			const join = async () => {
				if (former) {
					// Two documents of one object would both report, and can't be joined to the same copies.
					await stop(former);
					former.document.destroy();
				}
				// Where it can't be kept, or the others can't be reached, there is the document all the same.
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
			// Where the server doesn't answer, the document has what is kept here and what the others have.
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

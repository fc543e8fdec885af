import { Doc, applyUpdate, encodeStateAsUpdate } from 'yjs';

type Fields = Record<string, unknown>;

/** How objects of a type are written into shared documents and read from them. */
export interface SyncConfig {
	/** Fetches the object from the server. */
	readonly fetch?: (objectId: string) => Promise<Fields>;
	readonly applyChangesToDoc: (document: Doc, changes: Fields) => void;
	readonly fromCRDTDoc: (document: Doc) => Fields;
}

/**
 * Connects a document to a stored copy, or to the copies of other editors. Resolves to a function that ends
 * this connection.
 */
export type ConnectDocument = (
	objectId: string,
	objectType: string,
	document: Doc,
	user?: string,
) => Promise<() => void | Promise<void>>;

interface BootstrapOptions {
	/**
	 * The id of the user who opens the object. What this browser stores of the object is only available to
	 * this user.
	 */
	user?: string;
	/** Called with the fields that the server has, after they were written into the document. */
	onFetch?: (fields: Fields) => void;
}

/** Opens objects by their type and id. Each object is a document that several editors can share. */
export interface SyncProvider {
	/** Defines how objects of a type are shared. A later call for the same type replaces the definition. */
	register: (objectType: string, config: SyncConfig) => void;
	/**
	 * Opens the object's document, and calls `onChange` with its content after every change, no matter which
	 * editor made it. Resolves to the document once it is connected to its copies and has any content. The
	 * server's version may arrive later, unless no copy had any content.
	 */
	bootstrap: (
		objectType: string,
		objectId: string,
		onChange: (content: Fields) => void,
		options?: BootstrapOptions,
	) => Promise<Doc>;
	/** Writes changed fields into the object's document. */
	update: (objectType: string, objectId: string, changes: Fields) => Promise<void>;
	/** Stops reporting changes of the object, and stops storing them in this browser. */
	discard: (objectType: string, objectId: string) => Promise<void>;
}

interface OpenDocument {
	readonly document: Doc;
	readonly report: () => void;
	/**
	 * Settles once the document is connected to its copies. The result is the function that stops storing the
	 * document in this browser, or undefined if it can't be stored.
	 */
	readonly joined: Promise<Awaited<ReturnType<ConnectDocument>> | undefined>;
}

/** How long a document must stay unchanged to count as quiet, in milliseconds. */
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
			const isFilled = new Promise<void>((resolve) => document.once('update', () => resolve()));
			if (former) {
				// The new document gets the content of the former one first, so that everything that is
				// written from now on is based on that content.
				applyUpdate(document, encodeStateAsUpdate(former.document));
			}
			const join = async () => {
				if (former) {
					// The former document is closed first. Two documents for the same object would both
					// report changes, and can't be connected to the same copies.
					await stop(former);
					former.document.destroy();
				}
				// If the document can't be stored, or the other editors can't be reached, it can be edited
				// all the same.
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
					// The document was changed while the server was answering, for example because somebody
					// has saved the object. So the answer may be outdated, and the server is asked again once
					// the document is quiet.
					await becomeQuiet(document);
					await load();
				} else if (fields) {
					write(objectType, document, fields);
					onFetch?.(fields);
				}
			};
			// An error is ignored. Without the server's version, the document has what this browser has
			// stored and what other editors have sent.
			await Promise.race([isFilled, load().catch(() => {})]);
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

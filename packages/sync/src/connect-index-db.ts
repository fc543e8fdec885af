import { IndexeddbPersistence } from 'y-indexeddb';
import type { ConnectDocument } from './sync-provider';

/** Keeps the document in this browser, from which it is filled first. */
export const connectIndexDb: ConnectDocument = async (objectId, objectType, document) => {
	const persistence = new IndexeddbPersistence(`${objectType}-${objectId}`, document);
	await persistence.whenSynced;
	return () => persistence.destroy();
};

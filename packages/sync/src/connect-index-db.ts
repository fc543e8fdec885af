import { IndexeddbPersistence } from 'y-indexeddb';
import { getSiteAddress } from './page';
import type { ConnectDocument } from './sync-provider';

/** In milliseconds. A browser that keeps nothing, or can't read what it keeps, never says so. */
const PATIENCE = 2000;

/**
 * Fills the document with what this browser keeps of it, and keeps it there from then on. The name tells sites at one
 * origin apart, and people who use one browser in turns: none gets to see what another one has written.
 */
export const connectIndexDb: ConnectDocument = async (objectId, objectType, document, user) => {
	const name = [getSiteAddress(), user, `${objectType}-${objectId}`].join(' ');
	const persistence = new IndexeddbPersistence(name, document);
	const close = () => persistence.destroy().catch(() => {});
	let timer: ReturnType<typeof setTimeout> | undefined;
	const isLate = await Promise.race([
		persistence.whenSynced.then(() => false),
		new Promise<true>((resolve) => {
			timer = setTimeout(() => resolve(true), PATIENCE);
		}),
	]);
	clearTimeout(timer);
	if (isLate) {
		// The kept copy would come into a document in which people are writing by now.
		void close();
		return () => {};
	}
	return close;
};

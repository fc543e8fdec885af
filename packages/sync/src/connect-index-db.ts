import { IndexeddbPersistence } from 'y-indexeddb';
import { getSiteAddress } from './page';
import type { ConnectDocument } from './sync-provider';

/** How long a browser may take to give what it keeps; one that keeps nothing, or can't read it, never says so. */
const PATIENCE = 2000;

/**
 * Keeps the document in this browser, from which it is filled first. Sites at one origin have it in common,
 * and so have people who use it in turns: none gets to see what another one has written.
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
		// The kept copy would now be written over a document that others may have filled meanwhile.
		void close();
		return () => {};
	}
	return close;
};

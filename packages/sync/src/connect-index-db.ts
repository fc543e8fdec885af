import { IndexeddbPersistence } from 'y-indexeddb';
import { getSiteAddress } from './page';
import type { ConnectDocument } from './sync-provider';

/**
 * How long to wait for the browser's stored copy, in milliseconds. If a browser can't store or read anything,
 * it never reports an error.
 */
const PATIENCE = 2000;

/**
 * Adds the copy of the document that this browser has stored, and stores all further changes. The name of the
 * copy contains the site's address and the user: several sites can have the same origin, and people who share
 * a browser must not see what another one has written.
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
		// The stored copy isn't used any more. If it were added later, it would change the document while
		// people are writing in it.
		void close();
		return () => {};
	}
	return close;
};

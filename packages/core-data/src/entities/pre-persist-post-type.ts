import type { Access } from './has-readers';
import type { EntityRecord } from './types';

const isOwnTitle = (title: unknown): boolean => Boolean(title) && title !== 'Auto Draft';

/**
 * Returns what a save adds to the edits of a post. A new post that the server has created becomes a draft,
 * without the server's placeholder title. A private post loses its password, but only when it is saved as
 * private: until then, the user can still decide otherwise. If the password isn't typed yet, the post is
 * saved without one.
 */
export function prePersistPostType(
	persistedRecord: EntityRecord | undefined,
	edits: EntityRecord,
): EntityRecord {
	const { status, password }: Access = edits;
	const isMadeUp = persistedRecord?.status === 'auto-draft';
	return {
		...(isMadeUp && (!status || status === 'auto-draft') && { status: 'draft' }),
		...(isMadeUp &&
			!isOwnTitle(edits.title) &&
			!isOwnTitle(persistedRecord.title) && { title: '' }),
		...((status === 'private' || password === null || password === true) && { password: '' }),
	};
}

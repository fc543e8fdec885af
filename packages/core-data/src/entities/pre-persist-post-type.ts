import type { Access } from './has-readers';
import type { EntityRecord } from './types';

const isOwnTitle = (title: unknown): boolean => Boolean(title) && title !== 'Auto Draft';

/**
 * What saving adds to the edits of a post. One that the server made up becomes a draft, without a title. A private
 * one has no password: until it is saved as such, it keeps its own for whoever thinks better of it. Nor has a copy
 * of one whose password is yet to be typed.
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

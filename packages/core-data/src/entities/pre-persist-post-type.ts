import type { EntityRecord } from './types';

const isOwnTitle = (title: unknown): boolean => Boolean(title) && title !== 'Auto Draft';

/** What saving adds to the edits of a post that the server made up: it becomes a draft, without a title. */
export function prePersistPostType(
	persistedRecord: EntityRecord | undefined,
	edits: EntityRecord,
): EntityRecord {
	if (persistedRecord?.status !== 'auto-draft') {
		return {};
	}
	return {
		...((!edits.status || edits.status === 'auto-draft') && { status: 'draft' }),
		...(!isOwnTitle(edits.title) && !isOwnTitle(persistedRecord.title) && { title: '' }),
	};
}

import type { EntityConfig, RecordKey } from './types';

/**
 * Returns a record's key as a part of a path. Slashes stay, as some keys are paths themselves. Throws if the
 * key could lead to another route.
 */
export function encodeRecordKey(key: RecordKey): string {
	const parts = String(key).split('/');
	if (parts.some((part) => part === '.' || part === '..')) {
		throw new Error(`"${key}" can't be the key of a record.`);
	}
	return parts.map(encodeURIComponent).join('/');
}

/**
 * Returns a function that gives the path of a record's revisions, or of one of them. `baseURL` is the path of
 * the records.
 */
export const revisionsUnder =
	(baseURL: string): NonNullable<EntityConfig['getRevisionsUrl']> =>
	(recordKey, revisionKey) => {
		const revisions = `${baseURL}/${encodeRecordKey(recordKey)}/revisions`;
		return revisionKey ? `${revisions}/${encodeRecordKey(revisionKey)}` : revisions;
	};

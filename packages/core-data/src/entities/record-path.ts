import type { EntityConfig, RecordKey } from './types';

/**
 * A record's key as part of a route. Some keys are paths themselves and keep their slashes; nothing in a
 * key can lead to another route.
 */
export function encodeRecordKey(key: RecordKey): string {
	const parts = String(key).split('/');
	if (parts.some((part) => part === '.' || part === '..')) {
		throw new Error(`"${key}" can't be the key of a record.`);
	}
	return parts.map(encodeURIComponent).join('/');
}

/** Where the revisions of the records under a route are. */
export const revisionsUnder =
	(baseURL: string): NonNullable<EntityConfig['getRevisionsUrl']> =>
	(recordKey, revisionKey) => {
		const revisions = `${baseURL}/${encodeRecordKey(recordKey)}/revisions`;
		return revisionKey ? `${revisions}/${encodeRecordKey(revisionKey)}` : revisions;
	};

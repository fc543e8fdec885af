import type { EntityConfig, EntityRecord } from '../entities/types';
import { type Query, getNormalizedCommaSeparable } from '../queried-data/query-parts';

/** Adds the field that identifies a record to the fields that the query requests. */
export function askForKey(query: Query, key: string): Query {
	if (!query._fields) {
		return query;
	}
	const fields = [...new Set([...getNormalizedCommaSeparable(query._fields), key])].join();
	return fields === query._fields ? query : { ...query, _fields: fields };
}

/**
 * Returns the items with every field that the query requests. Fields that the server didn't send are
 * undefined.
 */
export function fillFields(items: readonly EntityRecord[], query: Query): readonly EntityRecord[] {
	if (!query._fields) {
		return items;
	}
	const fields = getNormalizedCommaSeparable(query._fields).map((path) => [
		path.split('.')[0],
		undefined,
	]);
	const empty: EntityRecord = Object.fromEntries(fields);
	return items.map((item) => ({ ...empty, ...item }));
}

/**
 * Returns the record with an empty text in each raw attribute for which the server sent neither a raw nor a
 * rendered text.
 */
export function fillRawForms(
	record: EntityRecord,
	{ rawAttributes = [] }: EntityConfig,
): EntityRecord {
	const empty = rawAttributes.filter((name) => {
		const field: EntityRecord | string | null | undefined = record[name];
		return typeof field === 'object' && field && (field.raw ?? field.rendered) == null;
	});
	return empty.length > 0
		? { ...record, ...Object.fromEntries(empty.map((name) => [name, { raw: '' }])) }
		: record;
}

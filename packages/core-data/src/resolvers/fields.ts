import type { EntityConfig, EntityRecord } from '../entities/types';
import { type Query, getNormalizedCommaSeparable } from '../queried-data/query-parts';

/** The query with the field that identifies a record among those that it asks for. */
export function askForKey(query: Query, key: string): Query {
	if (!query._fields) {
		return query;
	}
	const fields = [...new Set([...getNormalizedCommaSeparable(query._fields), key])].join();
	return fields === query._fields ? query : { ...query, _fields: fields };
}

/** The items with every field that the query asks for, also those that the server had nothing for. */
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

/** The record with a text in each field that should have come with one, raw or rendered, and has neither. */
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

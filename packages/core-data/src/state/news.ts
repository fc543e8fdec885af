import { hasReaders } from '../entities/has-readers';
import type { EntityRecord } from '../entities/types';
import { mapValues, omitKeys } from './same-or-changed';

/**
 * The fields of a record that were changed elsewhere, for example on another device, and whose new values
 * aren't shown here because edits hide them. A save would replace these values, so the user has to be told
 * first. Each change is an object of its own: by comparing these objects, a save finds out whether the user
 * knew of exactly this change.
 */
export type News = Readonly<Record<string, { readonly isTold: boolean }>>;

type ByKey<Value> = Readonly<Record<string, Value>>;

/** The fields that contain a post's texts. */
export const TEXTS = ['title', 'excerpt', 'content'];

/**
 * Returns a text without its tags, entities and white space, which sites may change when they store the text.
 * The comments that contain the settings of blocks stay.
 */
const wordsIn = (text: string): string => text.replaceAll(/<(?!!)[^>]*>|&(?:#?\w+;)?|\s/g, '');

interface Change {
	readonly before: EntityRecord;
	readonly now: EntityRecord;
	/** What the last save sent, unless the server has sent the record since. */
	readonly sent?: EntityRecord;
}

/**
 * Returns a record's remote changes after the server has sent the record. What the last save from here has
 * changed doesn't count.
 */
export function hearNews(news: News = {}, { before, now, sent = {} }: Change): News {
	const read = (record: EntityRecord, field: string) => record[field]?.raw ?? record[field];
	const isPublished = hasReaders(now) && !hasReaders(before);
	const changed = [...TEXTS, ...(isPublished ? ['status'] : [])].filter((field) => {
		const [was, text] = [read(before, field), read(now, field)];
		return typeof was === 'string' && typeof text === 'string' && text !== was;
	});
	const taken = changed.filter((field) => {
		const text: unknown = sent[field];
		return typeof text === 'string' && wordsIn(text) === wordsIn(read(now, field));
	});
	return omitKeys(
		{ ...news, ...Object.fromEntries(changed.map((field) => [field, { isTold: false }])) },
		taken,
	);
}

/**
 * Returns only the changes that edits still hide. The content is also hidden by edited blocks, which stay
 * after the content was saved.
 */
export function keepHidden(news: ByKey<News>, edits: ByKey<EntityRecord>): ByKey<News> {
	const findSeen = (recordKey: string, fields: News) => {
		const hiding = edits[recordKey] ?? {};
		return Object.keys(fields).filter(
			(field) => !(field in hiding || (field === 'content' && 'blocks' in hiding)),
		);
	};
	return Object.fromEntries(
		Object.entries(news).map(([key, fields]) => [key, omitKeys(fields, findSeen(key, fields))]),
	);
}

export const tellNews = (news: News = {}): News =>
	mapValues(news, (each) => (each.isTold ? each : { isTold: true }));

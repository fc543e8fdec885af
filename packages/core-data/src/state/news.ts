import { hasReaders } from '../entities/has-readers';
import type { EntityRecord } from '../entities/types';
import { mapValues, omitKeys } from './same-or-changed';

/**
 * The fields of a record that were changed elsewhere and that nobody sees here, as older edits lie over them: a save
 * would replace them. Once somebody was told, the next press may. Each change is an object of its own, so that an
 * earlier press doesn't count for it.
 */
export type News = Readonly<Record<string, { readonly isTold: boolean }>>;

type ByKey<Value> = Readonly<Record<string, Value>>;

/** What people write in a post. */
export const TEXTS = ['title', 'excerpt', 'content'];

/** The words of a text and its blocks' settings: sites may keep other markup otherwise than it was sent. */
const wordsIn = (text: string): string => text.replaceAll(/<(?!!)[^>]*>|&(?:#?\w+;)?|\s/g, '');

interface Change {
	readonly before: EntityRecord;
	readonly now: EntityRecord;
	/** What was sent last, unless the server has told of the record since. */
	readonly sent?: EntityRecord;
}

/** What is news once the server has told of a record. Whatever was sent from here is none. */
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

/** The news that edits still lie over. Blocks outlast a save of the text that they make. */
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

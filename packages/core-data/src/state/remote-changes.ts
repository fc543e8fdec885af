import { decodeEntities } from '@veltrane/html';
import { hasReaders } from '../entities/has-readers';
import type { EntityRecord } from '../entities/types';
import { mapValues, omitKeys } from './same-or-changed';

/**
 * The fields of a record that were changed elsewhere, for example on another device, and whose new values
 * aren't shown here because edits hide them. A save would replace these values, so the user has to be told
 * first. Each change is an object of its own: by comparing these objects, a save finds out whether the user
 * knew of exactly this change when requesting the save.
 */
export type RemoteChanges = Readonly<Record<string, RemoteChange>>;

interface RemoteChange {
	readonly isKnownToUser: boolean;
	/**
	 * Whether more than the tags of the text were changed. Some sites change tags by themselves after a save,
	 * which is nothing that the user has to be told.
	 */
	readonly hasNewWords: boolean;
}

type ByKey<Value> = Readonly<Record<string, Value>>;

/** The fields that contain a post's texts. */
export const TEXTS = ['title', 'excerpt', 'content'];

const TAG = /<\/?[a-z][^>]*>/gi;
const TOLD_BY_TAG = /(?<=\s(?:href|src|alt|title)=)(?:"[^"]*"|'[^']*')/g;
const ESCAPE = /\\u([\da-f]{4})/gi;

/** Returns a text without its tags, except for the addresses, titles and descriptions in them. */
const withoutTags = (text: string): string =>
	decodeEntities(text.replace(TAG, (tag) => (tag.match(TOLD_BY_TAG) ?? []).join('')));

/**
 * Returns the letters and digits of a text, with those in addresses, titles and descriptions and in the
 * settings of blocks. Sites may change everything else when they store the text: they clean its tags, replace
 * its quotes, and write characters as entities or escapes.
 */
const wordsIn = (text: string): string =>
	withoutTags(text)
		.replace(ESCAPE, (_escape, code: string) => String.fromCharCode(parseInt(code, 16)))
		.normalize('NFKC')
		.replace(/[^\p{L}\p{M}\p{N}]\p{M}*/gu, '');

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
export function findRemoteChanges(
	former: RemoteChanges = {},
	{ before, now, sent = {} }: Change,
): RemoteChanges {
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
	const describe = (field: string): RemoteChange => ({
		isKnownToUser: false,
		hasNewWords:
			Boolean(former[field]?.hasNewWords) ||
			withoutTags(read(before, field)) !== withoutTags(read(now, field)),
	});
	// Somebody can have taken the post back from its readers since.
	const over = hasReaders(now) ? taken : [...taken, 'status'];
	return omitKeys(
		{ ...former, ...Object.fromEntries(changed.map((field) => [field, describe(field)])) },
		over,
	);
}

/**
 * Returns only the changes that edits still hide. The content is also hidden by edited blocks, which stay
 * after the content was saved. That the record was published is hidden from whoever writes on a text, until a
 * press of "Save" has told it.
 */
export function keepHidden(
	changes: ByKey<RemoteChanges>,
	edits: ByKey<EntityRecord>,
): ByKey<RemoteChanges> {
	const findSeen = (recordKey: string, fields: RemoteChanges) => {
		const hiding = edits[recordKey] ?? {};
		const isHidden = (field: string) =>
			field in hiding ||
			(field === 'content' && 'blocks' in hiding) ||
			(field === 'status' && !fields[field]!.isKnownToUser && TEXTS.some((text) => text in hiding));
		return Object.keys(fields).filter((field) => !isHidden(field));
	};
	return Object.fromEntries(
		Object.entries(changes).map(([key, fields]) => [key, omitKeys(fields, findSeen(key, fields))]),
	);
}

export const markChanges = (changes: RemoteChanges = {}, isKnownToUser: boolean): RemoteChanges =>
	mapValues(changes, (each) =>
		each.isKnownToUser === isKnownToUser ? each : { ...each, isKnownToUser },
	);

import { createRegistry, defaultRegistry } from '@veltrane/data';
import { expect, test } from 'vitest';
import type { Access } from '../entities/has-readers';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import type { Args } from './thunk';

const WORDS: Record<string, Access> = {
	draft: { status: 'draft' },
	private: { status: 'private' },
	public: { status: 'publish' },
	scheduled: { status: 'future', date: '2999-05-02T09:00:00' },
	overdue: { status: 'future', date: '2020-04-30T09:00:00' },
	locked: { password: 'hunter2' },
	unlocked: { password: '' },
	// The user wants to protect the post, but hasn't typed the password yet.
	locking: { password: true },
};

/**
 * Parses a text such as "draft > public" into the fields that the site has and those that the user has
 * chosen.
 */
const read = (words: string): Access[] =>
	`${words} >`
		.split('>')
		.map((part) => Object.assign({}, ...part.split(' ').map((word) => WORDS[word])));

test.each<[asked: string, now: string, saved: string, ...notes: ('readers' | 'no date')[]]>([
	['draft', 'draft', 'draft'],
	['draft > public', 'draft > public', 'public', 'readers'],
	['draft > scheduled', 'draft > scheduled', 'scheduled', 'readers'],
	['public > draft', 'public > draft', 'draft'],
	['overdue', 'overdue', 'overdue', 'readers'],
	['', 'public', 'public', 'readers'],

	// After the save was requested, the user chose something else, or another save changed the post.
	['draft', 'draft > public', 'draft'],
	['draft > public', 'draft', 'draft', 'readers'],
	['draft > public locked', 'draft > public', 'draft', 'readers'],
	['draft', 'public > draft locked', 'public locked'],
	['draft > public', 'public', 'public', 'readers'],

	['draft > overdue', 'draft > overdue', 'draft', 'no date'],
	['draft > overdue locked', 'draft > overdue locked', 'draft', 'no date'],
	['public > overdue locked', 'public > overdue locked', 'public locked', 'readers', 'no date'],
	[
		'public locked > overdue unlocked',
		'public locked > overdue unlocked',
		'public locked',
		'readers',
		'no date',
	],

	['draft > locking', 'draft > locking', 'draft'],
	['public > private locking', 'public > private locking', 'private locking', 'readers'],
])('a save asked for at "%s" makes "%s" into "%s"', (asked, now, saved, ...notes) => {
	const registry = createRegistry([store], defaultRegistry);
	const dispatch = unlock<Args['dispatch']>(registry.dispatch(store));
	const post = ['postType', 'post', 5] as const;
	const show = (words: string) => {
		const [stored, edits] = read(words);
		dispatch.receiveEntityRecords('postType', 'post', { id: 5, ...stored });
		const none = { status: undefined, date: undefined, password: undefined };
		dispatch.editEntityRecord(...post, { ...none, ...edits });
		return stored;
	};
	const accessFields = ['status', 'date', 'password'] as const;
	dispatch.addEntities([{ kind: 'postType', name: 'post', accessFields }]);
	show(asked);
	const { getEdits, isForDraft, isHalfScheduled } = dispatch.prepareSave(...post);
	expect({ ...show(now), ...getEdits() }).toEqual(read(saved)[0]);
	expect([isForDraft, isHalfScheduled]).toEqual([
		!notes.includes('readers'),
		notes.includes('no date'),
	]);
});

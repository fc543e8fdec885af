import { createRandom } from '@veltrane/blocks/testing';
import { createRegistry } from '@veltrane/data';
import { expect, test } from 'vitest';
import type { Args } from '../actions/thunk';
import type { EntityRecord } from '../entities/types';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import { MOST_STEPS } from './undo-manager';

const FIELDS = ['title', 'content', 'meta'];

function createRecords() {
	const registry = createRegistry([store]);
	const select = unlock<Args['select']>(registry.select(store));
	const dispatch = unlock<Args['dispatch']>(registry.dispatch(store));
	dispatch.addEntities([{ kind: 'postType', name: 'post', mergedEdits: { meta: true } }]);
	const posts = [1, 2].map((id) => ({ id, title: `Title ${id}`, content: 'text', meta: { a: 0 } }));
	dispatch.receiveEntityRecords('postType', 'post', posts);
	return {
		select,
		dispatch,
		read: () => posts.map(({ id }) => select.getEditedEntityRecord('postType', 'post', id)),
		edit: (id: number, edits: EntityRecord, options?: object) =>
			dispatch.editEntityRecord('postType', 'post', id, edits, options),
	};
}

test.each([1, 2, 3])('undo and redo lead through any history (seed %i)', (seed) => {
	const random = createRandom(seed);
	const { select, dispatch, read, edit } = createRecords();
	// What each step led to; staged changes lead on from where the last one stopped.
	let states = [read()];
	let place = 0;
	for (let round = 0; round < 500; round++) {
		const kind = random();
		if (kind < 0.25) {
			dispatch.undo();
			place = Math.max(place - 1, 0);
		} else if (kind < 0.45) {
			dispatch.redo();
			place = Math.min(place + 1, states.length - 1);
		} else {
			const field = random.pick(FIELDS);
			const value = field === 'meta' ? { [random.pick(['a', 'b'])]: round } : `${round}`;
			const isCached = random.chance(0.5);
			edit(1 + random.below(2), { [field]: value }, { isCached });
			const amended = isCached && place > 0;
			states = [...states.slice(0, amended ? place : place + 1), read()];
			place = states.length - 1;
		}
		expect(read()).toEqual(states[place]);
		expect([select.hasUndo(), select.hasRedo()]).toEqual([place > 0, place < states.length - 1]);
	}
});

test('undo leaves alone what is no step, and passes over edits that changed nothing', () => {
	const { select, dispatch, read, edit } = createRecords();
	edit(1, { title: 'Title 1' });
	expect(select.hasUndo()).toBe(false);
	edit(1, { title: 'New' });
	edit(1, { content: 'written back' }, { undoIgnore: true });
	dispatch.undo();
	expect(read()[0]).toMatchObject({ title: 'Title 1', content: 'written back' });
	const before = select.getReferenceByDistinctEdits();
	dispatch.undo();
	expect(select.getReferenceByDistinctEdits()).toBe(before);
});

test('an edit that is no step is there again wherever undo or redo lead back to it', () => {
	const { dispatch, edit, read } = createRecords();
	const { content: first } = read()[0] || {};
	edit(1, { content: 'one' });
	edit(1, { title: 'New' });
	edit(1, { content: 'two' });
	dispatch.undo();
	edit(1, { content: 'one, filled in' }, { undoIgnore: true });
	const met = (['redo', 'undo', 'undo', 'undo', 'redo'] as const).map((way) => {
		dispatch[way]();
		return (read()[0] || {}).content;
	});
	expect(met).toEqual(['two', 'one, filled in', 'one, filled in', first, 'one, filled in']);
});

test('a long history forgets its oldest steps, each as a whole', () => {
	const { select, dispatch, read, edit } = createRecords();
	for (let step = 1; step <= MOST_STEPS + 5; step++) {
		edit(1, { title: `${step}`, content: `${step}` });
		edit(2, { title: `${step}` }, { isCached: true });
	}
	const reached = (['undo', 'redo'] as const).map((way) => {
		while (select[way === 'undo' ? 'hasUndo' : 'hasRedo']()) dispatch[way]();
		return read().map((record) => record && [record.title, record.content]);
	});
	const last = `${MOST_STEPS + 5}`;
	expect(reached).toEqual([
		[
			['5', '5'],
			['5', 'text'],
		],
		[
			[last, last],
			[last, 'text'],
		],
	]);
});

test('an edit that says what the record says anyway is none', () => {
	const { select, edit } = createRecords();
	edit(1, { title: 'New', meta: { a: 1 } });
	edit(1, { title: 'Title 1' });
	expect(select.getEntityRecordEdits('postType', 'post', 1)).toEqual({ meta: { a: 1 } });
	edit(1, { meta: { a: 0 } });
	expect(select.hasEditsForEntityRecord('postType', 'post', 1)).toBe(false);
});

test('a record of which nobody said how it is edited can’t be', () => {
	const { dispatch } = createRecords();
	expect(() => dispatch.editEntityRecord('postType', 'film', 1, { title: 'New' })).toThrow(
		'The entity being edited (postType, film) does not have a loaded config.',
	);
});

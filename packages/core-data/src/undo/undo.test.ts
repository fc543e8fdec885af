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
	// The states between the steps. A staged change that is joined to the latest step replaces the state
	// after that step.
	let states = [read()];
	let place = 0;
	// The field of the latest step, as long as staged changes can be joined to that step.
	let open: string[] = [];
	for (let round = 0; round < 500; round++) {
		const kind = random();
		if (kind < 0.2) {
			dispatch.undo();
			place = Math.max(place - 1, 0);
			open = [];
		} else if (kind < 0.35) {
			dispatch.redo();
			place = Math.min(place + 1, states.length - 1);
			open = [];
		} else if (kind < 0.45) {
			dispatch.__unstableCreateUndoLevel();
			open = [];
		} else {
			const field = random.pick(FIELDS);
			const value = field === 'meta' ? { [random.pick(['a', 'b'])]: round } : `${round}`;
			const isCached = random.chance(0.5);
			const id = 1 + random.below(2);
			edit(id, { [field]: value }, { isCached });
			const amended = isCached && open.includes(`${id} ${field}`);
			open = [`${id} ${field}`];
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

test('staged edits that lead back to where they began are no step', () => {
	const { select, edit } = createRecords();
	edit(1, { content: 'written' });
	for (const title of ['T', 'Ti', 'Title 1']) edit(1, { title }, { isCached: true });
	expect(select.getUndoManager().undo()).toMatchObject([{ changes: { content: {} } }]);
	expect(select.hasUndo()).toBe(false);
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
		edit(1, { title: `${step}, typed` }, { isCached: true });
	}
	const reached = (['undo', 'redo'] as const).map((way) => {
		while (select[way === 'undo' ? 'hasUndo' : 'hasRedo']()) dispatch[way]();
		const { title, content } = read()[0] || {};
		return [title, content];
	});
	const last = MOST_STEPS + 5;
	expect(reached).toEqual([
		['5, typed', '5'],
		[`${last}, typed`, `${last}`],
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

test('where a caret goes is no edit that anybody has to hear of', () => {
	const { select, edit } = createRecords();
	edit(1, { title: 'a' });
	const edits = select.getReferenceByDistinctEdits();
	edit(1, { selection: {} }, { undoIgnore: true });
	expect(select.getReferenceByDistinctEdits()).toBe(edits);
	edit(1, { title: 'ab', selection: {} });
	expect(select.getReferenceByDistinctEdits()).not.toBe(edits);
});

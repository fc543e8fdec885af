/*
 * Checks when selections over stores run again and whether their answers stay current. `post`
 * changes by functions that its actions carry, while `list` merely grows. `watch` reads a
 * selection through a registry and records its runs and last answer. The table of cases counts
 * runs after a single change, the typing test follows notifications on fake timers, and the last
 * test compares kept answers with newly computed ones over a repeatable pseudo-random sequence of
 * changes.
 */
import { expect, test, vi } from 'vitest';
import {
	type Registry,
	type Select,
	batchTyped,
	createPartSelector,
	createRegistry,
	createRegistrySelector,
	createSelector,
	createStore,
} from '../index';
import { Selection } from './selection';

interface State {
	readonly texts: ReadonlyMap<string, string>;
	readonly selected: { id: string; offset: number };
	readonly settings: { locked: boolean };
	readonly extra?: string;
}

type Change = { type: 'CHANGE'; change: (state: State) => State };

const initial: State = {
	texts: new Map([
		['a', 'A'],
		['b', 'B'],
	]),
	selected: { id: 'a', offset: 0 },
	settings: { locked: false },
};

const getText = createPartSelector(
	(state: State) => state.texts,
	(texts, id: string) => texts.get(id),
);
/**
 * The third function names the ids whose text differs between two maps: typing 'A!' over 'A' gives
 * ['a']. It compares just these three ids, so a test that uses another id must add it here.
 */
const getTextOfChanged = createPartSelector(
	(state: State) => state.texts,
	(texts, id: string) => texts.get(id),
	(before, after) => ['a', 'b', 'c'].filter((id) => before.get(id) !== after.get(id)),
);
const isSelected = createPartSelector(
	(state: State) => state.selected,
	(selected, id: string) => selected.id === id,
);
const countLetters = createSelector((state: State) =>
	[...state.texts.values()].reduce((sum, text) => sum + text.length, 0),
);
const lastStates = new WeakMap<object, readonly [number]>();

const post = createStore('post', {
	reducer: (state: State = initial, action: Change) =>
		action.type === 'CHANGE' ? action.change(state) : state,
	selectors: {
		getText,
		getTextOfChanged,
		isSelected,
		countLetters,
		getLabel: (state: State, id: string) =>
			`${getText(state, id)} ${isSelected(state, id)} ${state.settings.locked}`,
		getTextPlainly: (state: State, id: string) => state.texts.get(id),
		getTextIfAny: (state: State, id?: string) => (id ? state.texts.get(id) : null),
		getOffset: (state: State) => state.selected.offset,
		getExtra: (state: State) => state.extra,
		// The key can be present with the value undefined. Then this returns true although
		// `getExtra` returns undefined.
		hasExtra: (state: State) => 'extra' in state,
		hasOwnExtra: (state: State) => Object.hasOwn(state, 'extra'),
		getKeys: (state: State) => Object.keys(state).join(),
		getCopy: (state: State) => ({ ...state }),
		getState: (state: State) => state,
		getWrapped: (state: State) => [state],
		getLettersAndLock: (state: State) => `${countLetters(state)} ${state.settings.locked}`,
		/** A selector with a cache of its own, which is keyed by the whole state. */
		getCached: (state: State) => {
			// On a hit, neither `texts` nor `selected` is read here, although the answer depends
			// on both. For `initial` the cached answer is [2]: two texts plus offset 0.
			let cached = lastStates.get(state);
			if (!cached) {
				cached = [state.texts.size + state.selected.offset];
				lastStates.set(state, cached);
			}
			return cached;
		},
		getDoubleCount: createRegistrySelector(
			(select) => (state: State) => state.texts.size + Number(select('list').getCount()),
		),
	},
	actions: { change: (change: Change['change']): Change => ({ type: 'CHANGE', change }) },
});

const list = createStore('list', {
	reducer: (state: readonly string[] = [], action: { type: string }) =>
		action.type === 'PUSH' ? [...state, 'x'] : state,
	selectors: {
		getCount: (state: readonly string[]) => state.length,
		getCountWithPost: createRegistrySelector(
			(select) => (state: readonly string[]) => state.length + Number(select('post').getOffset()),
		),
	},
	actions: { push: () => ({ type: 'PUSH' }) },
});

/**
 * Copies the map before setting the text, so the former state keeps its own texts and both can be
 * compared.
 */
const withText = (id: string, text: string) => (state: State) => ({
	...state,
	texts: new Map(state.texts).set(id, text),
});
const withSelected = (id: string, offset: number) => (state: State) => ({
	...state,
	selected: { id, offset },
});

/** Watches a selection as a view does: the selection is read again only after a notification. */
function watch(registry: Registry, mapSelect: (select: Select) => unknown) {
	const shown = { answer: undefined as unknown, runs: 0 };
	const selection = new Selection(() => {
		shown.runs++;
		return mapSelect(registry.select);
	});
	// This read comes before `watch`, as in rendering. If nothing changes in between, `watch`
	// keeps the answer, so `runs` is still 1 when the tested change arrives.
	shown.answer = selection.read();
	selection.watch(() => (shown.answer = selection.read()));
	return { shown, selection, askAnew: () => mapSelect(registry.select) };
}

const typing = withText('a', 'A!');
/**
 * The offset goes from 0 to 5 but the id stays 'a', so `selected` is a new object while
 * `isSelected` answers as before.
 */
const moving = withSelected('a', 5);
const selecting = withSelected('b', 0);

test.each<[string, (select: Select) => unknown, Record<string, [Change['change'], boolean]>]>([
	[
		'a part selector follows its own answer',
		(select) => select(post).getText('b'),
		{ typing: [typing, false], there: [withText('b', 'B!'), true], moving: [moving, false] },
	],
	[
		'selectors built on part selectors follow what those answer',
		(select) => select(post).getLabel('b'),
		{
			typing: [typing, false],
			moving: [moving, false],
			selecting: [selecting, true],
			locking: [(state) => ({ ...state, settings: { locked: true } }), true],
		},
	],
	[
		'a plain selector follows the keys that it touches',
		(select) => select(post).getTextPlainly('b'),
		{ typing: [typing, true], moving: [moving, false] },
	],
	[
		'a question about nothing follows nothing',
		(select) => select(post).getTextIfAny(),
		{ typing: [typing, false] },
	],
	[
		'a key that appears later',
		(select) => select(post).getExtra(),
		{ moving: [moving, false], appearing: [(state) => ({ ...state, extra: 'here' }), true] },
	],
])('%s', (_case, mapSelect, changes) => {
	for (const [name, [change, isAsked]] of Object.entries(changes)) {
		// A new registry for each change makes it start from `initial`, with one run counted.
		const registry = createRegistry([post, list]);
		const { shown } = watch(registry, mapSelect);
		registry.dispatch(post).change(change);
		expect([name, shown.runs]).toEqual([name, isAsked ? 2 : 1]);
	}
});

test('a view hears of the first change on the screen at once, of the next with another change or after a pause', () => {
	vi.useFakeTimers();
	const registry = createRegistry([post, list]);
	const { shown, selection } = watch(registry, (select) => select(post).getText('a'));
	const listener = vi.fn(() => void registry.dispatch(list).push());
	registry.subscribe(listener, post);
	const type = (text: string) =>
		batchTyped(
			() => void registry.dispatch(post).change(withText('a', text)),
			() => true,
		);

	type('A1');
	expect(shown.answer).toBe('A1');
	// The letter before left the views in `typing`, so this one reaches the listener but not the
	// view. The listener's own push to `list` doesn't release the view either.
	type('A12');
	expect([listener.mock.calls.length, shown.answer]).toEqual([2, 'A1']);
	// Moving the caret doesn't affect this text, but the view is still waiting since 'A12' and is
	// notified along with this change.
	registry.dispatch(post).change(moving);
	expect(shown.answer).toBe('A12');

	type('Ab');
	vi.advanceTimersByTime(900);
	// The timer that 'A12' started at 0 is still running. It fires at 1000, finds that this letter
	// came at 900, and waits another 900. So the view still shows 'Ab' at 1800 and gets 'Abc' at
	// 1900.
	type('Abc');
	vi.advanceTimersByTime(900);
	expect(shown.answer).toBe('Ab');
	vi.advanceTimersByTime(100);
	expect(shown.answer).toBe('Abc');

	type('Ah');
	type('Aha');
	// The waiting view shows the old text, but the selection is already marked stale, so a direct
	// read returns the new one.
	expect([shown.answer, selection.read()]).toEqual(['Ah', 'Aha']);
	vi.useRealTimers();
});

test('no selection is ever left with an old answer', () => {
	// The fixed seed repeats the same sequence in every run, so a failure can be reproduced.
	// `below` returns 0 to `limit` - 1: the first call, `below(4)`, turns 7 into 337897 and
	// returns 1.
	let seed = 7;
	const below = (limit: number) => (seed = (seed * 48271) % 2147483647) % limit;
	const mapSelects = [
		...Object.keys(post.selectors!).flatMap((name) =>
			['a', 'b', 'c'].map((id) => (select: Select) => select('post')[name](id) as unknown),
		),
		(select: Select) => select(list).getCountWithPost(),
		(select: Select) => [select(post).getText('a'), select(list).getCount()],
		(select: Select) =>
			select(post).isSelected('a') ? select(post).getText('a') : select(list).getCount(),
	];
	const outer = createRegistry([post, list]);
	const registries = [outer, createRegistry([list], outer), createRegistry([post, list], outer)];
	const watched = registries.flatMap((registry) =>
		mapSelects.map((mapSelect) => watch(registry, mapSelect)),
	);

	const unwatched = createRegistry([post, list]);

	// `extra` can hold 'y', be present as undefined, or be removed, which tells selectors of
	// values from selectors of keys.
	const steps = [
		() => withText('abc'[below(3)]!, 'x'.repeat(below(4))),
		() => withSelected('abc'[below(3)]!, below(3)),
		() => (state: State) => ({ ...state, settings: { locked: below(2) === 0 } }),
		() => (state: State) => ({ ...state, extra: 'y'.repeat(below(2)) || undefined }),
		() =>
			({ extra: _extra, ...state }: State) =>
				state,
	];
	for (let step = 0; step < 150; step++) {
		const registry = [...registries, unwatched][below(4)]!;
		// These selections are like those of a view that is being rendered: it starts to watch only once it
		// is on the screen.
		const late = mapSelects.map(
			(mapSelect) => new Selection<unknown>(() => mapSelect(registry.select)),
		);
		late.forEach((selection) => selection.read());
		registry.batch(() => {
			// The limit is drawn once, so a batch makes one to three changes.
			for (let count = below(3); count >= 0; count--) {
				if (below(4) === 0) {
					registry.dispatch(list).push();
				} else {
					registry.dispatch(post).change(steps[below(steps.length)]!());
				}
				// Reading inside the open batch comes before any notification of it, so `read` has
				// to settle the changes itself.
				const { selection, askAnew } = watched[below(watched.length)]!;
				expect(selection.read()).toEqual(askAnew());
			}
		});
		// `shown.answer` is updated only by notifications, so this also fails if a watcher was
		// left out.
		for (const { shown, askAnew } of watched) {
			expect(shown.answer).toEqual(askAnew());
		}
		late.forEach((selection, index) => {
			// The listener does nothing, so `watch` or `read` must notice by itself what changed
			// since the first read.
			const stop = selection.watch(() => {});
			expect(selection.read()).toEqual(mapSelects[index]!(registry.select));
			stop();
		});
	}
});

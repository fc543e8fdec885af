/*
 * Tests the persistence plug-in with a storage made of mocks and with fake timers, so that delayed
 * writes happen on demand. `open` builds a registry with one store registered before the plug-in
 * and one after it. The text that one registry has written can be given to the next `open`, which
 * then acts like a restart.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createRegistry, createStore, persistence } from '../index';

interface State {
	readonly preferences: { readonly count: number; readonly theme?: string };
	readonly flag: boolean;
	readonly typed: number;
}

const initial: State = { preferences: { count: 0 }, flag: false, typed: 0 };

const describeStore = (name: string) =>
	createStore(name, {
		// `SET` merges only the top level, so a new `preferences` replaces the old one as a whole.
		reducer: (state: State = initial, action: { type: string; values?: Partial<State> }) =>
			action.type === 'SET' ? { ...state, ...action.values } : state,
		selectors: { getState: (state: State) => state },
		actions: { set: (values: Partial<State>) => ({ type: 'SET', values }) },
		persist: ['preferences', 'flag'],
	});

const early = describeStore('early');
const late = describeStore('late');

/**
 * `content` is what the storage returns for whatever key. `written` needs an earlier write,
 * because without one there is no last call to read.
 */
function open(content: string | null) {
	const setItem = vi.fn<(key: string, value: string) => void>();
	const storage = { getItem: () => content, setItem };
	const registry = createRegistry([early]);
	registry.use(persistence, { storageKey: 'KEY', storage });
	// This goes through the `register` that the plug-in has put in place, whereas `early` is
	// adopted when the plug-in is used.
	registry.register(late);
	return { registry, setItem, written: () => setItem.mock.lastCall![1] };
}

beforeEach(() => {
	vi.useFakeTimers();
});
afterEach(() => {
	vi.useRealTimers();
});

test('declared keys come back, in stores registered before and after; others start afresh', () => {
	const first = open(null);
	first.registry.dispatch(early).set({ preferences: { count: 3, theme: 'dark' }, typed: 9 });
	first.registry.dispatch(late).set({ flag: true });
	vi.runAllTimers();
	// Both stores changed within the same delay, so a single write holds the values of both.
	expect(first.setItem).toHaveBeenCalledExactlyOnceWith('KEY', expect.any(String));

	const { registry } = open(first.written());
	// `typed` was 9 but isn't named in `persist`, so it starts at 0 again.
	expect(registry.select(early).getState()).toEqual({
		preferences: { count: 3, theme: 'dark' },
		flag: false,
		typed: 0,
	});
	expect(registry.select(late).getState().flag).toBe(true);
});

test('nothing is written while changes go on, nor for keys that are not kept', () => {
	const { setItem, registry } = open(null);
	// Each change comes 100 ms after the last and restarts the delay of 1000 ms, so 5000 ms pass
	// without a write.
	for (let count = 1; count <= 50; count++) {
		registry.dispatch(early).set({ preferences: { count } });
		vi.advanceTimersByTime(100);
	}
	expect(setItem).not.toHaveBeenCalled();
	vi.runAllTimers();
	expect(setItem).toHaveBeenCalledOnce();
	registry.dispatch(early).set({ typed: 1 });
	// A change of `typed` alone doesn't even start the timer.
	expect(vi.getTimerCount()).toBe(0);
});

// Each row has a title, the stored text and the expected state. A value of the wrong kind gives
// way to the store's own, and in the last row the kept `theme` joins the default `count`.
test.each([
	['text that is no JSON', '{"early":', initial],
	['something else than a record', '[1]', initial],
	['values of another kind', '{"early":{"preferences":[],"flag":"yes","typed":5}}', initial],
	['null in place of a store', '{"early":null}', initial],
	[
		'a record that lacks a newer default',
		'{"early":{"preferences":{"theme":"dark"}}}',
		{
			...initial,
			preferences: { count: 0, theme: 'dark' },
		},
	],
])('what was kept may be unreadable: %s', (_case, content, expected) => {
	expect(open(content).registry.select(early).getState()).toEqual(expected);
});

test('what belongs to stores that are not here yet is kept', () => {
	// No store named `absent` is registered. Its entry survives because the plug-in writes back
	// the whole record that it read, with only the changed stores replaced.
	const { written, registry } = open('{"absent":{"preferences":{"count":1}}}');
	registry.dispatch(early).set({ flag: true });
	vi.runAllTimers();
	expect(JSON.parse(written())).toMatchObject({ absent: { preferences: { count: 1 } } });
});

test('a storage that refuses costs no change', () => {
	const refuse = () => {
		throw new Error('denied');
	};
	const registry = createRegistry([early]);
	// Reading fails when the plug-in is used, writing fails when the timer runs, and neither error
	// may reach the caller.
	registry.use(persistence, { storageKey: 'KEY', storage: { getItem: refuse, setItem: refuse } });
	registry.dispatch(early).set({ flag: true });
	vi.runAllTimers();
	expect(registry.select(early).getState().flag).toBe(true);
});

/*
 * Runs a store with resolvers through a real registry and checks when the fetch mock is called,
 * what resolution state is reported and what waiting callers get. Selector calls through `items()`
 * only request a resolution, so tests let pending work run with `settle()` before they look at the
 * results. `resolveSelect` instead gives a promise that follows the resolution to its end. The
 * four resolvers' selectors differ on purpose: one fetches, one waits for another selector, one
 * can be fulfilled already and one has no resolver.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Registry, createRegistry, createStore } from '../index';

type State = Readonly<Record<string, unknown>>;
type Action = { type: 'RECEIVE'; key: string; value: unknown } | { type: 'RESET'; key: string };

const receive = (key: string, value: unknown): Action => ({ type: 'RECEIVE', key, value });

const fetchItem = vi.fn<(id: unknown, query?: object) => Promise<unknown>>();

/**
 * Resolutions are keyed by the normalized arguments, so `'1'` and `1` share one.
 */
const getItem = Object.assign(
	(state: State, id: number | string, _query?: object) => state[String(id)],
	{ normalizeArgs: ([id, ...rest]: readonly unknown[]) => [Number(id), ...rest] },
);

const store = createStore('items', {
	reducer: (state: State = { known: 'yes' }, action: Action) =>
		action.type === 'RECEIVE' ? { ...state, [action.key]: action.value } : state,
	selectors: {
		getItem,
		getSame: (state: State, id: number) => getItem(state, id),
		getKnown: (state: State, key: string) => state[key],
		getPlain: (state: State, key: string) => state[key],
		getCount: (state: State) => Object.keys(state).length,
	},
	actions: { receive, reset: (key: string): Action => ({ type: 'RESET', key }) },
	resolvers: {
		getItem: Object.assign(
			(id: number, query?: object) =>
				async ({ dispatch }: { dispatch: (action: Action) => void }) => {
					dispatch(receive(String(id), await fetchItem(id, query)));
				},
			{
				// The reducer ignores RESET, so this function alone gives the action an effect: it
				// makes the resolutions for that id outdated, whatever their query.
				shouldInvalidate: (action: Action, id: number) =>
					action.type === 'RESET' && action.key === String(id),
			},
		),
		getSame:
			(id: number) =>
			({ resolveSelect }: { resolveSelect: { getItem: (id: number) => Promise<unknown> } }) =>
				resolveSelect.getItem(id),
		getKnown: {
			fulfill: (key: string) => receive(key, 'fetched'),
			isFulfilled: (state: State, key: string) => key in state,
		},
	},
});

let registry: Registry;
const items = () => registry.select(store);
/**
 * A timer fires only after the queued promise callbacks, so resolvers whose fetch answers at once
 * have ended by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => {
	registry = createRegistry([store]);
	fetchItem.mockReset().mockImplementation((id) => Promise.resolve(`item ${String(id)}`));
});

test('a resolver runs once for arguments that read the same', async () => {
	// These four calls make two keys. Sorted members without `order` make the first two equal, and
	// the undefined at the end is cut from the last.
	items().getItem(1, { page: 1, search: 'a' });
	items().getItem('1', { search: 'a', page: 1, order: undefined });
	items().getItem(1);
	items().getItem(1, undefined);
	// The resolver starts in a later microtask. Until then the resolution is merely requested,
	// which is reported as not started.
	expect(items().hasStartedResolution('getItem', [1])).toBe(false);
	await settle();
	expect(fetchItem.mock.calls).toEqual([
		[1, { page: 1, search: 'a' }],
		[1, undefined],
	]);
	expect(items().getItem(1)).toBe('item 1');
	expect(items().getResolutionState('getItem', ['1', undefined])).toBe('finished');
	expect(items().getResolutionState('getItem', [2])).toBeUndefined();
});

test('a failure ends in the error state and reaches only those who wait', async () => {
	const refused = new Error('refused');
	fetchItem.mockRejectedValue(refused);
	void registry.resolveSelect(store).getItem(1);
	await expect(registry.resolveSelect(store).getSame(1)).rejects.toBe(refused);
	await settle();
	for (const selector of ['getItem', 'getSame']) {
		expect(items().getResolutionState(selector, [1])).toBe('error');
		expect(items().getResolutionError(selector, [1])).toBe(refused);
		expect(items().hasFinishedResolution(selector, [1])).toBe(true);
	}
	// A failed resolution keeps its key, so another call doesn't fetch again until it is
	// forgotten.
	items().getItem(1);
	await settle();
	expect(fetchItem).toHaveBeenCalledOnce();
});

test('waiting for a selector gives its answer after the resolver, or at once without one', async () => {
	const { getItem: resolveItem, getSame, getKnown, getPlain } = registry.resolveSelect(store);
	expect(await Promise.all([resolveItem(1), getSame(1)])).toEqual(['item 1', 'item 1']);
	expect(fetchItem).toHaveBeenCalledOnce();
	expect(await getPlain('known')).toBe('yes');
	expect(await getKnown('known')).toBe('yes');
	expect(await getKnown('new')).toBe('fetched');
});

test('what is marked as finished is not fetched, what is forgotten is fetched again', async () => {
	const dispatch = registry.dispatch(store);
	const heard = vi.fn<() => void>();
	registry.subscribe(heard);
	dispatch.startResolutions('getItem', [[1], [2]]);
	expect(items().isResolving('getItem', [2])).toBe(true);
	dispatch.finishResolutions('getItem', [[1], [2]]);
	// Listeners are told once for each action, not for each argument list: two actions with two
	// lists each make two calls.
	expect(heard).toHaveBeenCalledTimes(2);
	items().getItem(1);
	items().getItem(2);
	await settle();
	expect(fetchItem).not.toHaveBeenCalled();

	dispatch.reset('1');
	dispatch.invalidateResolution('getItem', ['2']);
	// Forgetting deletes the resolutions but keeps the selector's table, hence the empty list
	// instead of no entry.
	expect(items().getCachedResolvers()).toEqual({ getItem: [] });
	items().getItem(1);
	items().getItem(2);
	await settle();
	expect(fetchItem.mock.calls).toEqual([
		[1, undefined],
		[2, undefined],
	]);
});

test('a resolution forgotten while it runs starts anew for those who wait', async () => {
	let answerFirst = (_value: unknown) => {};
	// Only the first fetch hangs. The second, started when the waiting caller asks again, uses the
	// default answer from `beforeEach`.
	fetchItem.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
	const answer = registry.resolveSelect(store).getItem(1);
	await settle();
	registry.dispatch(store).invalidateResolution('getItem', [1]);
	await settle();
	answerFirst('old');
	await answer;
	expect(fetchItem).toHaveBeenCalledTimes(2);
});

/*
 * Tests registries through one counter store whose actions cover the plain, function, async and
 * generator forms. The tests follow dispatching, batches and listeners, lookup in a parent,
 * registry selectors, private parts and plug-ins, and end with `combineReducers`. Most build their
 * own registries, so the state of `counter` isn't shared between them, although its descriptor is.
 */
import { expect, test, vi } from 'vitest';
import {
	type ThunkArgs,
	combineReducers,
	createRegistry,
	createRegistryControl,
	createRegistrySelector,
	createStore,
} from '../index';
import type { PrivateParts } from '../create-store';
import { unlock } from '../lock-unlock';

type Add = { type: 'ADD'; by: number };

const selectors = {
	get: (state: number) => state,
	plus: (state: number, other: number) => state + other,
};

interface Args extends ThunkArgs<typeof selectors, typeof actions> {}

const add = (by: number): Add => ({ type: 'ADD', by });

const actions = {
	add,
	// Adds `by` twice, once through the bound action and once by dispatching a plain action
	// object, so both ways are covered.
	addAndRead:
		(by: number) =>
		({ dispatch, select }: Args): number => {
			dispatch.add(by);
			dispatch(add(by));
			return select.get();
		},
	// The `await` puts the change off until the caller's synchronous code has run.
	addLater:
		(by: number) =>
		async ({ dispatch }: Args): Promise<string> => {
			await Promise.resolve();
			dispatch.add(by);
			return 'done';
		},
	// A yielded object goes to the control named by its `type`, and a rejection is thrown back in
	// at the `yield`. `ADD` has no control, so it is dispatched. From a count of 6, `add(1)` gives
	// 7, `FETCH` gives 7 * 10 = 70, and the returned action makes it 77.
	*addFetched(): Generator<unknown, Add, number> {
		try {
			yield { type: 'FAIL' };
		} catch {
			yield add(1);
		}
		return add(yield { type: 'FETCH' });
	},
};

/**
 * A function, because some tests need a second descriptor of the same name or one whose private
 * parts no other test sees.
 */
const describeCounter = () =>
	createStore('counter', {
		reducer: (state: number = 0, action: Add) =>
			action.type === 'ADD' ? state + action.by : state,
		selectors,
		actions,
		controls: {
			FETCH: createRegistryControl(
				({ select }) =>
					async () =>
						(await Promise.resolve(Number(select('counter').get()))) * 10,
			),
			FAIL: () => Promise.reject(new Error('refused')),
		},
	});
const counter = describeCounter();

test('dispatch gives back what the action itself gives', async () => {
	const { dispatch, select } = createRegistry([counter]);
	expect(dispatch(counter).add(1)).toEqual({ type: 'ADD', by: 1 });
	const sum: number = dispatch(counter).addAndRead(2);
	// The count was 1, and `addAndRead(2)` adds 2 twice.
	expect(sum).toBe(5);
	const later: Promise<string> = dispatch(counter).addLater(1);
	// Still 5, because `addLater` hasn't passed its `await` yet.
	expect(select(counter).get()).toBe(5);
	expect(await later).toBe('done');
	expect(select(counter).get()).toBe(6);
	// The action catches the failure of one control and gets the result of another. Then the action that it
	// returns is dispatched.
	expect(await dispatch(counter).addFetched()).toEqual({ type: 'ADD', by: 70 });
	expect(select(counter).get()).toBe(77);
});

test('a batch runs reducers at once and tells each listener once, at its end', () => {
	// The reducer of `other` returns the same value for every action, so its listener must stay
	// silent.
	const registry = createRegistry([counter, createStore('other', { reducer: () => 'same' })]);
	const parent = createRegistry([], registry);
	const { add: addNow } = registry.dispatch(counter);
	const heard: string[] = [];
	registry.subscribe(() => heard.push('any'));
	registry.subscribe(() => heard.push('counter'), counter);
	registry.subscribe(() => heard.push('other'), 'other');
	parent.subscribe(() => heard.push('outer'));
	const leave = registry.subscribe(() => heard.push('gone'));
	leave();

	const result = registry.batch(() => {
		addNow(1);
		// The end of an inner batch tells nobody; listeners wait for the outermost one.
		registry.batch(() => addNow(1));
		expect(heard).toEqual([]);
		return registry.select(counter).get();
	});
	expect(result).toBe(2);
	// Sorted, because the order of the listeners isn't what is tested. `outer` shows that a
	// listener of a child registry hears the parent's stores.
	expect(heard.sort()).toEqual(['any', 'counter', 'outer']);

	heard.length = 0;
	// Adding 0 leaves the state identical, so there is no change to tell.
	addNow(0);
	expect(heard).toEqual([]);
});

test('a listener that fails keeps no other from hearing, nor the change from being made', () => {
	const registry = createRegistry([counter]);
	const heard = vi.fn<() => void>();
	registry.subscribe(() => {
		throw new Error('mine');
	});
	registry.subscribe(heard);
	// The listener's error still reaches the caller of the action, but only after the other
	// listener has been told.
	expect(() => registry.dispatch(counter).add(1)).toThrow('mine');
	expect(heard).toHaveBeenCalledOnce();
	expect(registry.select(counter).get()).toBe(1);
});

test('a store that a registry lacks is reached in its parent', () => {
	const outer = createRegistry([counter]);
	const inner = createRegistry([], outer);
	inner.dispatch(counter).add(1);
	expect(outer.select(counter).get()).toBe(1);

	// This registry has an instance of its own, which hides the parent's: the 5 stays here and the
	// outer count remains 1.
	const own = createRegistry([counter], outer);
	own.dispatch('counter').add(5);
	expect([outer.select(counter).get(), own.select(counter).get()]).toEqual([1, 5]);

	// An unknown name gives undefined, so that callers can probe for a store, whereas a descriptor
	// throws.
	expect(inner.select('nobody')).toBeUndefined();
	expect(() => inner.select(createStore('nobody', { reducer: () => 0 }))).toThrow('"nobody"');
});

test('a store registered twice keeps what it holds', () => {
	const complain = vi.spyOn(console, 'error').mockImplementation(() => {});
	const registry = createRegistry([counter]);
	registry.dispatch(counter).add(1);
	// A different descriptor with the same name, which shows that the name decides what counts as
	// registered.
	registry.register(describeCounter());
	expect(registry.select(counter).get()).toBe(1);
	expect(complain).toHaveBeenCalledOnce();
	complain.mockRestore();
});

test('a registry selector reads the stores around the one that is read', () => {
	const double = createRegistrySelector((select) => (_state: null) => select(counter).get() * 2);
	const reader = createStore('reader', {
		// The state is a constant null, so whatever `double` returns must come from the other
		// store.
		reducer: (): null => null,
		selectors: { double, nested: (state: null) => double(state) + 1 },
	});
	const outer = createRegistry([counter, reader]);
	const inner = createRegistry([counter, reader], outer);
	outer.dispatch(counter).add(1);
	inner.dispatch(counter).add(10);
	// `nested` calls `double` directly, without a registry, so the one being read must be current
	// during the call. The results are 1 * 2 + 1 = 3 here and 10 * 2 + 1 = 21 in the inner
	// registry.
	expect(outer.select(reader).nested()).toBe(3);
	expect(inner.select(reader).nested()).toBe(21);
});

test('private parts are reached through the lock alone, whenever they are registered', async () => {
	const store = describeCounter();
	const registry = createRegistry([store]);
	// These functions and `waiting` are taken before the private parts are registered, to show
	// that later additions are still found.
	const { select, dispatch } = registry;
	const waiting = registry.resolveSelect(store);
	const { registerPrivateActions, registerPrivateSelectors } = unlock<PrivateParts>(store);
	registerPrivateSelectors({ negative: (state: number) => -state });
	registerPrivateActions({
		addTwice:
			(by: number) =>
			({ dispatch: own, select: all }: { dispatch: typeof actions; select: never }) => {
				own.add(by);
				own.add(by);
				return (all as { negative: () => number }).negative();
			},
	});
	expect(Object.keys(select(store))).not.toContain('negative');
	expect(Object.keys(dispatch(store))).not.toContain('addTwice');
	type Private = { addTwice(by: number): number; negative(): number };
	// Unlocking must work on a spread copy too, since plug-ins may return one. Adding 2 twice
	// gives 4, which `negative` turns into -4.
	expect(unlock<Private>({ ...dispatch(store) }).addTwice(2)).toBe(-4);
	expect(unlock<Private>(select(store)).negative()).toBe(-4);
	expect(await unlock<Private>(waiting).negative()).toBe(-4);
	// The child registry has its own instance with a count of 0. Negating that gives -0, which
	// `toBe` tells apart from 0.
	expect(unlock<Private>(createRegistry([store], registry).select(store)).negative()).toBe(-0);
});

test('a plug-in puts its own dispatch in place and calls the one before', () => {
	const registry = createRegistry([counter]);
	// Created before the plug-ins are used, so it must look up its parent's `dispatch` at each
	// call to reach the replacements.
	const inner = createRegistry([], registry);
	const seen: string[] = [];
	const watch = (label: string) =>
		registry.use(({ dispatch }) => ({
			dispatch: ((name: string) => {
				seen.push(label);
				return { ...dispatch(name) };
			}) as typeof dispatch,
		}));
	watch('first');
	watch('second');
	inner.dispatch(counter).add(3);
	// The plug-in used last is the outermost, so its function runs first and then calls the
	// earlier one.
	expect(seen).toEqual(['second', 'first']);
	expect(registry.select(counter).get()).toBe(3);
});

test('combined reducers return the previous state when no key changed', () => {
	const reduce = combineReducers({
		count: (state: number = 0, action: Add) => (action.type === 'ADD' ? state + action.by : state),
		nothing: (): undefined => undefined,
	});
	const first = reduce(undefined, add(0));
	expect(first).toEqual({ count: 0, nothing: undefined });
	// `toBe` checks for the same object, since an equal copy would look like a change.
	expect(reduce(first, add(0))).toBe(first);
	expect(reduce(first, add(2))).toEqual({ count: 2, nothing: undefined });
});

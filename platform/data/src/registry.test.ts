/*
 * Checks that an action that is a function returns its own result at once, that listeners hear the
 * changes, and that a registry without the store reads it in its parent.
 */
import { expect, test, vi } from 'vitest';
import { type ThunkArgs, createRegistry, createStore } from './index';

type Add = { type: 'ADD'; by: number };

const selectors = {
	get: (state: number) => state,
	plus: (state: number, other: number) => state + other,
};
interface Args extends ThunkArgs<typeof selectors, typeof actions> {}

const actions = {
	add: (by: number): Add => ({ type: 'ADD', by }),
	addAndRead:
		(by: number) =>
		({ dispatch, select }: Args): number => {
			dispatch.add(by);
			return select.get();
		},
};

const counter = createStore('counter', {
	reducer: (state: number | undefined = 0, action: Add) =>
		action.type === 'ADD' ? state + action.by : state,
	selectors,
	actions,
});

test('an action that is a function gives its result at once', () => {
	const registry = createRegistry([counter]);
	const heard = vi.fn<() => void>();
	registry.subscribe(heard);
	registry.dispatch(counter).add(2);
	const sum: number = registry.dispatch(counter).addAndRead(3);
	// The 2 from the first action plus the 3 added here.
	expect(sum).toBe(5);
	// One call for each `ADD`; the function itself causes no further one.
	expect(heard).toHaveBeenCalledTimes(2);
	// The empty registry asks its parent: 5 + 1 = 6.
	expect(createRegistry([], registry).select(counter).plus(1)).toBe(6);
});

import { privatePartsOf } from './create-store';
import { enterRegistry } from './registry/current-registry';
import { FollowedState } from './selection/followed-state';
import { lock } from './lock-unlock';
import { Source, batch, wake } from './selection/notify';
import { Resolutions } from './resolvers/resolutions';
import { Resolvers } from './resolvers/resolvers';
import { isGenerator, runGenerator } from './run-generator';
import type { Action, Registry, StoreDescriptor } from './types';

type AnyFunction = (...args: readonly unknown[]) => unknown;
type Functions = Record<string, AnyFunction>;

interface SelectorFunction extends AnyFunction {
	/** Returns an argument list in its usual form. The selector and its resolver get this form. */
	normalizeArgs?: (args: readonly unknown[]) => readonly unknown[];
}

/** The instance of a store in one registry. */
export interface StoreInstance {
	readonly store: StoreDescriptor<unknown, unknown>;
	readonly state: FollowedState;
	/** Watched by listeners that follow the store as a whole, including its resolutions. */
	readonly anything: Source;
	setState: (next: unknown) => void;
	getParts: () => StoreParts;
}

/**
 * The objects that a registry returns for a store. `unlock` returns a variant of each that includes the
 * private functions.
 */
export interface StoreParts {
	select: object;
	dispatch: object;
	resolveSelect: object;
}

const isAction = (value: unknown): value is Action =>
	typeof (value as Action | null | undefined)?.type === 'string';

export function createInstance(
	store: StoreDescriptor<unknown, unknown>,
	registry: Registry,
	anyStore: Source,
): StoreInstance {
	const reducer = store.reducer as (state: unknown, action: Action) => unknown;
	const state = new FollowedState(reducer(store.initialState, { type: '@@INIT' }));
	const anything = new Source();
	const resolutions = new Resolutions(normalize, tell, anything);
	const resolvers = new Resolvers(store.resolvers ?? {}, resolutions, () => state.current, run);

	const publicSelect = { ...resolutions.selectors } as object as Functions;
	const publicDispatch = { ...resolutions.actions } as object as Functions;
	// The store's own actions can use all functions. `select` and `dispatch` have the private ones, and
	// inherit the public ones.
	const select = Object.create(publicSelect) as Functions;
	const dispatch = ((action) => run(action)) as AnyFunction & Functions;
	Object.setPrototypeOf(dispatch, publicDispatch);
	/** The selectors as promises. They are created when they are first used, because few callers need them. */
	let waiting: Record<'publicParts' | 'all', Functions> | undefined;
	function getWaiting() {
		if (!waiting) {
			waiting = { publicParts: waitingFor(publicSelect), all: waitingFor(select) };
			lock(waiting.publicParts, waiting.all);
		}
		return waiting;
	}
	const thunkArgs = {
		select,
		dispatch,
		get resolveSelect() {
			return getWaiting().all;
		},
		registry,
	};

	bindSelectors(publicSelect, store.selectors);
	bindActions(publicDispatch, store.actions);
	lock(publicSelect, select);
	lock(publicDispatch, dispatch);
	const publicParts: StoreParts = {
		select: publicSelect,
		dispatch: publicDispatch,
		get resolveSelect() {
			return getWaiting().publicParts;
		},
	};

	const privateParts = privatePartsOf(store);
	const bound: { selectors?: object; actions?: object } = {};

	/**
	 * Adds the private functions that were registered since the last call: that is possible at any time, even
	 * after the store was registered.
	 */
	function bindPrivateParts(): void {
		if (bound.selectors !== privateParts.selectors) {
			bound.selectors = privateParts.selectors;
			bindSelectors(select, privateParts.selectors);
			if (waiting) Object.assign(waiting.all, waitingFor(select));
		}
		if (bound.actions !== privateParts.actions) {
			bound.actions = privateParts.actions;
			bindActions(dispatch, privateParts.actions);
		}
	}

	function tell(...sources: Source[]): void {
		batch(() => [...sources, anything, anyStore].forEach(wake));
	}

	function setState(next: unknown): void {
		if (next !== state.current) {
			batch(() => {
				state.change(next);
				tell();
			});
		}
	}

	function normalize(name: string, args: readonly unknown[]): readonly unknown[] {
		const selectors = (
			Object.hasOwn(privateParts.selectors, name) ? privateParts.selectors : store.selectors
		) as Readonly<Record<string, SelectorFunction>> | undefined;
		return selectors?.[name]?.normalizeArgs?.(args) ?? args;
	}

	function bindSelectors(target: Functions, selectors: unknown): void {
		for (const name of Object.keys(selectors ?? {})) {
			target[name] = bindSelector(name, selectors as Readonly<Record<string, SelectorFunction>>);
		}
	}

	function bindSelector(
		name: string,
		selectors: Readonly<Record<string, SelectorFunction>>,
	): AnyFunction {
		const hasResolver = resolvers.has(name);
		// The selector is read from its table at its first call, because reading it makes a phone run the
		// module that defines it.
		let selector: SelectorFunction | undefined;
		return (...given) => {
			selector ??= selectors[name]!;
			const args = selector.normalizeArgs?.(given) ?? given;
			if (hasResolver) {
				resolvers.noteCall(name, args);
			}
			const outer = enterRegistry(registry);
			try {
				return state.select(selector, args);
			} finally {
				enterRegistry(outer);
			}
		};
	}

	/**
	 * Returns selectors that return a promise of their answer. It resolves when the data for the answer has
	 * been fetched.
	 */
	function waitingFor(selectors: Functions): Functions {
		const result: Functions = {};
		for (const name in selectors) {
			result[name] = (...args) => {
				const answer = resolvers.waitFor(name, args, () => selectors[name]!(...args));
				// This avoids an error report if no caller waits for the promise. Callers that wait still get
				// the failure.
				answer.catch(() => {});
				return answer;
			};
		}
		return result;
	}

	function bindActions(target: Functions, actions: unknown): void {
		const creators = (actions ?? {}) as Functions;
		for (const name of Object.keys(creators)) {
			target[name] = (...args) => run(creators[name]!(...args));
		}
	}

	function run(action: unknown): unknown {
		if (typeof action === 'function') {
			bindPrivateParts();
			return action(thunkArgs);
		}
		if (isGenerator(action)) {
			return runGenerator(action, perform);
		}
		if (isAction(action)) {
			batch(() => {
				setState(reducer(state.current, action));
				resolvers.noteAction(action);
			});
		}
		return action;
	}

	function perform(yielded: unknown): unknown {
		const control = isAction(yielded) ? store.controls?.[yielded.type] : undefined;
		if (!control) {
			return run(yielded);
		}
		const outer = enterRegistry(registry);
		try {
			return (control as AnyFunction)(yielded);
		} finally {
			enterRegistry(outer);
		}
	}

	return {
		store,
		state,
		anything,
		setState,
		getParts() {
			bindPrivateParts();
			return publicParts;
		},
	};
}

import { privatePartsOf } from './create-store';
import { enterRegistry } from './registry/current-registry';
import { FollowedState } from './selection/followed-state';
import { lock } from './lock-unlock';
import { batch, wake } from './selection/notify';
import { Resolutions } from './resolvers/resolutions';
import { Resolvers } from './resolvers/resolvers';
import { isGenerator, runGenerator } from './run-generator';
import { Source } from './selection/selection';
import type { Action, Registry, StoreDescriptor } from './types';

type AnyFunction = (...args: readonly unknown[]) => unknown;
type Functions = Record<string, AnyFunction>;

interface SelectorFunction extends AnyFunction {
	/** Brings an argument list into its usual form before the selector and its resolver see it. */
	normalizeArgs?: (args: readonly unknown[]) => readonly unknown[];
}

/** A store as it lives in one registry. */
export interface StoreInstance {
	readonly store: StoreDescriptor<unknown, unknown>;
	readonly state: FollowedState;
	/** Watched by whoever follows the store as a whole, its resolutions included. */
	readonly anything: Source;
	setState: (next: unknown) => void;
	getParts: () => StoreParts;
}

/** What a registry hands out for a store; each part unlocks to the same with the private ones. */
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
	const selectorFunctions = new Map<string, SelectorFunction>();
	const resolutions = new Resolutions(normalize, tell, anything);
	const resolvers = new Resolvers(store.resolvers ?? {}, resolutions, () => state.current, run);

	// What the store's own actions work with: everything, private parts included.
	const select = { ...resolutions.selectors } as object as Functions;
	const dispatch = Object.assign(
		((action) => run(action)) as AnyFunction & Functions,
		resolutions.actions,
	);
	const resolveSelect: Functions = {};
	const thunkArgs = { select, dispatch, resolveSelect, registry };

	bindSelectors(store.selectors);
	bindActions(store.actions);
	const publicParts: StoreParts = {
		select: Object.assign({}, select),
		dispatch: Object.assign({}, dispatch),
		resolveSelect: Object.assign({}, resolveSelect),
	};
	lock(publicParts.select, select);
	lock(publicParts.dispatch, dispatch);
	lock(publicParts.resolveSelect, resolveSelect);

	const privateParts = privatePartsOf(store);
	const bound: { selectors?: object; actions?: object } = {};

	/** Private parts can be registered at any time, also when the store lives already. */
	function bindPrivateParts(): void {
		if (bound.selectors !== privateParts.selectors) {
			bound.selectors = privateParts.selectors;
			bindSelectors(privateParts.selectors);
		}
		if (bound.actions !== privateParts.actions) {
			bound.actions = privateParts.actions;
			bindActions(privateParts.actions);
		}
	}

	function tell(...sources: Source[]): void {
		batch(() => [...sources, anything, anyStore].forEach(({ watchers }) => wake(watchers)));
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
		return selectorFunctions.get(name)?.normalizeArgs?.(args) ?? args;
	}

	function bindSelectors(selectors: unknown): void {
		for (const [name, selector] of Object.entries((selectors ?? {}) as Functions)) {
			selectorFunctions.set(name, selector);
			select[name] = bindSelector(name, selector);
			resolveSelect[name] = (...args) => {
				const answer = resolvers.waitFor(name, args, () => select[name]!(...args));
				// Whoever waits hears of a failure; nobody has to.
				answer.catch(() => {});
				return answer;
			};
		}
	}

	function bindSelector(name: string, selector: SelectorFunction): AnyFunction {
		const hasResolver = resolvers.has(name);
		return (...given) => {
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

	function bindActions(actions: unknown): void {
		for (const [name, create] of Object.entries((actions ?? {}) as Functions)) {
			dispatch[name] = (...args) => run(create(...args));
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

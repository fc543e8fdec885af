import { privatePartsOf } from './create-store';
import { enterRegistry } from './current-registry';
import { lock } from './lock-unlock';
import { batch, wake } from './notify';
import { Resolutions } from './resolutions';
import { isGenerator, runGenerator } from './run-generator';
import { Source, note } from './selection';
import type { Action, Registry, Resolver, StoreDescriptor } from './types';

type AnyFunction = (...args: unknown[]) => unknown;
type Functions = Record<string, AnyFunction>;

interface SelectorFunction extends AnyFunction {
	/** Brings an argument list into its usual form before the selector and its resolver see it. */
	normalizeArgs?: (args: readonly unknown[]) => readonly unknown[];
}

/** A store as it lives in one registry. */
export interface StoreInstance {
	readonly store: StoreDescriptor<unknown, unknown>;
	/** What changes with the store: its state and what is known of its resolvers. */
	readonly sources: readonly Source[];
	getState: () => unknown;
	setState: (next: unknown) => void;
	getSelectors: () => object;
	getActions: () => object;
	getResolvingSelectors: () => object;
}

const isAction = (value: unknown): value is Action =>
	typeof (value as Action | null | undefined)?.type === 'string';

const fulfillOf = (resolver: Resolver) =>
	(typeof resolver === 'function' ? resolver : resolver.fulfill) as AnyFunction;

export function createInstance(
	store: StoreDescriptor<unknown, unknown>,
	registry: Registry,
	anyStore: Source,
): StoreInstance {
	const parts = privatePartsOf(store);
	const reducer = store.reducer as (state: unknown, action: Action) => unknown;
	const resolvers = Object.entries(store.resolvers ?? {});
	const invalidators = resolvers.filter(([, { shouldInvalidate }]) => shouldInvalidate);
	const functions = new Map<string, SelectorFunction>();

	let state = reducer(store.initialState, { type: '@@INIT' });
	const stateSource = new Source();
	const resolutions = new Resolutions(normalize, tell);

	const select: Functions = {};
	const resolveSelect: Functions = {};
	const dispatch = run as ((action: unknown) => unknown) & Functions;
	const thunkArgs = { select, dispatch, resolveSelect, registry };

	const publicSelectors = { ...bindSelectors(store.selectors), ...resolutions.selectors };
	const publicActions = { ...bindActions(store.actions), ...resolutions.actions };
	const publicResolvingSelectors = { ...resolveSelect };
	Object.assign(select, resolutions.selectors);
	Object.assign(dispatch, resolutions.actions);
	lock(publicSelectors, select);
	lock(publicActions, dispatch);
	lock(publicResolvingSelectors, resolveSelect);
	let { selectors: privateSelectors, actions: privateActions } = parts;
	bindSelectors(privateSelectors);
	bindActions(privateActions);

	/** Private parts can be registered at any time, also when the store lives already. */
	function bindNewParts(): void {
		if (parts.selectors !== privateSelectors) {
			privateSelectors = parts.selectors;
			bindSelectors(privateSelectors);
		}
		if (parts.actions !== privateActions) {
			privateActions = parts.actions;
			bindActions(privateActions);
		}
	}

	function tell(source: Source): void {
		batch(() => {
			wake(source.watchers);
			wake(anyStore.watchers);
		});
	}

	function setState(next: unknown): void {
		if (next !== state) {
			state = next;
			tell(stateSource);
		}
	}

	function normalize(name: string, args: readonly unknown[]): readonly unknown[] {
		return functions.get(name)?.normalizeArgs?.(args) ?? args;
	}

	function bindSelectors(selectors: unknown): Functions {
		const bound: Functions = {};
		for (const [name, selector] of Object.entries((selectors ?? {}) as Functions)) {
			functions.set(name, selector);
			bound[name] = bindSelector(name, selector);
			resolveSelect[name] = (...args) => resolve(name, args);
		}
		Object.assign(select, bound);
		return bound;
	}

	function bindSelector(name: string, selector: SelectorFunction): AnyFunction {
		const read = (...args: unknown[]) => {
			note(stateSource);
			const outer = enterRegistry(registry);
			try {
				return selector(state, ...args);
			} finally {
				enterRegistry(outer);
			}
		};
		if (!store.resolvers?.[name]) {
			return selector.normalizeArgs ? (...args) => read(...normalize(name, args)) : read;
		}
		return (...args) => {
			note(resolutions.forgotten);
			if (resolutions.request(name, args)) {
				// Later, as views call selectors while they are drawn, when nothing may change.
				void Promise.resolve().then(() => fulfill(name, normalize(name, args)));
			}
			return read(...normalize(name, args));
		};
	}

	async function fulfill(name: string, args: readonly unknown[]): Promise<void> {
		if (resolutions.get(name, args)?.status !== 'requested') {
			return;
		}
		const resolver = store.resolvers![name]!;
		let error: unknown;
		let status: 'finished' | 'error' = 'finished';
		let started: unknown;
		try {
			const isFulfilled = resolver.isFulfilled as AnyFunction | undefined;
			if (!isFulfilled?.(state, ...args)) {
				resolutions.mark(name, [args], 'resolving');
				started = resolutions.get(name, args);
				await run(await fulfillOf(resolver)(...args));
			}
		} catch (failure) {
			status = 'error';
			error = failure;
		}
		// Whoever marked or forgot the resolution in the meantime knows better.
		if (!started || resolutions.get(name, args) === started) {
			resolutions.mark(name, [args], status, error);
		}
	}

	/** The selector's answer once its resolver has ended. */
	function resolve(name: string, args: unknown[]): Promise<unknown> {
		const answer = new Promise((succeed, fail) => {
			const watcher = { stale: false, notify: check };
			function check(): void {
				// Read again each time: a resolution that was forgotten starts anew.
				const value = select[name]!(...args);
				const resolution = resolutions.get(name, args);
				const isWaiting = resolution?.status === 'requested' || resolution?.status === 'resolving';
				if (isWaiting) {
					resolutions.source.watchers.add(watcher);
					return;
				}
				resolutions.source.watchers.delete(watcher);
				if (resolution?.status === 'error') {
					fail(resolution.error);
				} else {
					succeed(value);
				}
			}
			check();
		});
		// Whoever waits hears of a failure; nobody has to.
		answer.catch(() => {});
		return answer;
	}

	function bindActions(actions: unknown): Functions {
		const bound: Functions = {};
		for (const [name, create] of Object.entries((actions ?? {}) as Functions)) {
			bound[name] = (...args) => run(create(...args));
		}
		Object.assign(dispatch, bound);
		return bound;
	}

	function run(action: unknown): unknown {
		if (typeof action === 'function') {
			bindNewParts();
			return action(thunkArgs);
		}
		if (isGenerator(action)) {
			return runGenerator(action, perform);
		}
		if (isAction(action)) {
			batch(() => {
				setState(reducer(state, action));
				for (const [name, { shouldInvalidate }] of invalidators) {
					const asks = shouldInvalidate as AnyFunction;
					resolutions.invalidate(name, (args) => Boolean(asks(action, ...args)));
				}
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
		sources: [stateSource, resolutions.source],
		getState: () => state,
		setState,
		getSelectors() {
			bindNewParts();
			return publicSelectors;
		},
		getActions() {
			bindNewParts();
			return publicActions;
		},
		getResolvingSelectors() {
			bindNewParts();
			return publicResolvingSelectors;
		},
	};
}

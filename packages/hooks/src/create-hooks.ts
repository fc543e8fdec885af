export type HookCallback = (...args: unknown[]) => unknown;

/**
 * A callback gets whatever arguments the hook is run with, so the callback and the caller each state their
 * own types.
 */
type AddCallback = <Args extends unknown[]>(
	hookName: string,
	namespace: string,
	callback: (...args: Args) => unknown,
	priority?: number,
) => void;

export interface Handler {
	readonly namespace: string;
	readonly callback: HookCallback;
	readonly priority: number;
	/** Increases with every added handler. It decides the order among equal priorities. */
	readonly order: number;
}

export interface Hook {
	/**
	 * The list is replaced, never changed in place: a running hook notices the new list, and continues at the
	 * right position.
	 */
	handlers: readonly Handler[];
	runs: number;
}

export interface Hooks {
	/** Adds a callback that gets the value and the further arguments, and returns the next value. */
	addFilter: AddCallback;
	addAction: AddCallback;
	/**
	 * Passes the value through all callbacks of the hook and returns the result. Without callbacks, returns
	 * the value itself.
	 */
	applyFilters: <T>(hookName: string, value?: T, ...args: unknown[]) => T;
	doAction: (hookName: string, ...args: unknown[]) => void;
	/** Removes all callbacks that the namespace added to the hook, and returns their number. */
	removeFilter: (hookName: string, namespace: string) => number;
	removeAction: (hookName: string, namespace: string) => number;
	removeAllFilters: (hookName: string) => number;
	removeAllActions: (hookName: string) => number;
	/** Whether the hook has a callback or, if a namespace is given, one that this namespace added. */
	hasFilter: (hookName: string, namespace?: string) => boolean;
	hasAction: (hookName: string, namespace?: string) => boolean;
	/** Returns the name of the innermost hook that is running now, if there is one. */
	currentFilter: () => string | undefined;
	currentAction: () => string | undefined;
	/** Whether the hook is running now, even if it has started other hooks. */
	doingFilter: (hookName: string) => boolean;
	doingAction: (hookName: string) => boolean;
	didFilter: (hookName: string) => number;
	didAction: (hookName: string) => number;
	readonly filters: ReadonlyMap<string, Hook>;
	readonly actions: ReadonlyMap<string, Hook>;
}

const DEFAULT_PRIORITY = 10;

/**
 * Creates a registry of actions and filters. Callbacks run in ascending order of priority, and with equal
 * priority in the order in which they were added. A callback that is removed while its hook runs isn't called
 * any more. One that is added takes part in that run if its turn is still to come.
 */
export function createHooks(): Hooks {
	const filters = createTable({ passesOn: true });
	const actions = createTable({ passesOn: false });

	function doAction(hookName: string, ...args: unknown[]): void {
		actions.run(hookName, args);
	}

	function add(table: Table): AddCallback {
		return (hookName, namespace, callback, priority = DEFAULT_PRIORITY) => {
			table.add(hookName, namespace, callback as HookCallback, priority);
			if (hookName !== 'hookAdded') {
				doAction('hookAdded', hookName, namespace, callback, priority);
			}
		};
	}

	function remove(table: Table, hookName: string, namespace?: string): number {
		const removed = table.remove(hookName, namespace);
		if (removed > 0 && hookName !== 'hookRemoved') {
			doAction('hookRemoved', hookName, namespace);
		}
		return removed;
	}

	return {
		addFilter: add(filters),
		addAction: add(actions),
		applyFilters<T>(hookName: string, ...args: unknown[]): T {
			filters.run(hookName, args);
			return args[0] as T;
		},
		doAction,
		removeFilter: (hookName, namespace) => remove(filters, hookName, namespace),
		removeAction: (hookName, namespace) => remove(actions, hookName, namespace),
		removeAllFilters: (hookName) => remove(filters, hookName),
		removeAllActions: (hookName) => remove(actions, hookName),
		hasFilter: (hookName, namespace) => filters.has(hookName, namespace),
		hasAction: (hookName, namespace) => actions.has(hookName, namespace),
		currentFilter: () => filters.running.at(-1),
		currentAction: () => actions.running.at(-1),
		doingFilter: (hookName) => filters.running.includes(hookName),
		doingAction: (hookName) => actions.running.includes(hookName),
		didFilter: (hookName) => filters.hooks.get(hookName)?.runs ?? 0,
		didAction: (hookName) => actions.hooks.get(hookName)?.runs ?? 0,
		filters: filters.hooks,
		actions: actions.hooks,
	};
}

type Table = ReturnType<typeof createTable>;

/**
 * The callbacks of all actions or of all filters, by hook name. With `passesOn`, as for filters, each
 * callback gets the result of the one before.
 */
function createTable({ passesOn }: { passesOn: boolean }) {
	const hooks = new Map<string, Hook>();
	const running: string[] = [];
	let additions = 0;

	function getHook(hookName: string): Hook {
		let hook = hooks.get(hookName);
		if (!hook) {
			hook = { handlers: [], runs: 0 };
			hooks.set(hookName, hook);
		}
		return hook;
	}

	return {
		hooks,
		running,

		add(hookName: string, namespace: string, callback: HookCallback, priority: number): void {
			const hook = getHook(hookName);
			const handler = { namespace, callback, priority, order: additions++ };
			const index = indexAfter(hook.handlers, handler);
			hook.handlers = [...hook.handlers.slice(0, index), handler, ...hook.handlers.slice(index)];
		},

		remove(hookName: string, namespace?: string): number {
			const hook = hooks.get(hookName);
			if (!hook) {
				return 0;
			}
			const before = hook.handlers.length;
			hook.handlers =
				namespace === undefined
					? []
					: hook.handlers.filter((handler) => handler.namespace !== namespace);
			return before - hook.handlers.length;
		},

		has(hookName: string, namespace?: string): boolean {
			const handlers = hooks.get(hookName)?.handlers ?? [];
			return namespace === undefined
				? handlers.length > 0
				: handlers.some((handler) => handler.namespace === namespace);
		},

		/** Runs the hook's callbacks. With `passesOn`, each result replaces the first argument. */
		run(hookName: string, args: unknown[]): void {
			const hook = getHook(hookName);
			hook.runs++;
			if (hook.handlers.length === 0) {
				return;
			}
			running.push(hookName);
			try {
				let handlers = hook.handlers;
				let index = 0;
				for (let handler = handlers[0]; handler; handler = handlers[index]) {
					// The arguments aren't spread: a phone would copy the list for each callback, and hooks
					// run for each block that is saved.
					const result = Reflect.apply(handler.callback, undefined, args);
					if (passesOn) args[0] = result;
					if (handlers === hook.handlers) {
						index++;
					} else {
						handlers = hook.handlers;
						index = indexAfter(handlers, handler);
					}
				}
			} finally {
				running.pop();
			}
		},
	};
}

/**
 * Returns the index of the first handler whose turn comes after the given one, which need not be in the list.
 */
function indexAfter(handlers: readonly Handler[], { priority, order }: Handler): number {
	const index = handlers.findIndex(
		(other) => other.priority > priority || (other.priority === priority && other.order > order),
	);
	return index < 0 ? handlers.length : index;
}

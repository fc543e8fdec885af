export type HookCallback = (...args: unknown[]) => unknown;

/** Callbacks get whatever the one who runs the hook hands over, so each side states its own types. */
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
	/** Counts up with every addition: the order among equal priorities. */
	readonly order: number;
}

export interface Hook {
	/** Replaced, never changed in place: a run notices a new list and finds its place in it. */
	handlers: readonly Handler[];
	runs: number;
}

export interface Hooks {
	/** Adds a callback that receives the value and the further arguments and returns the next value. */
	addFilter: AddCallback;
	addAction: AddCallback;
	/** Passes the value through every callback of the hook; without callbacks it comes back as given. */
	applyFilters: <T>(hookName: string, value?: T, ...args: unknown[]) => T;
	doAction: (hookName: string, ...args: unknown[]) => void;
	/** Removes every callback that the namespace added to the hook and says how many there were. */
	removeFilter: (hookName: string, namespace: string) => number;
	removeAction: (hookName: string, namespace: string) => number;
	removeAllFilters: (hookName: string) => number;
	removeAllActions: (hookName: string) => number;
	/** Whether the hook has a callback; with a namespace, whether that namespace added one. */
	hasFilter: (hookName: string, namespace?: string) => boolean;
	hasAction: (hookName: string, namespace?: string) => boolean;
	/** The innermost hook that is running now, if any. */
	currentFilter: () => string | undefined;
	currentAction: () => string | undefined;
	/** Whether the hook is running now, at any depth. */
	doingFilter: (hookName: string) => boolean;
	doingAction: (hookName: string) => boolean;
	didFilter: (hookName: string) => number;
	didAction: (hookName: string) => number;
	readonly filters: ReadonlyMap<string, Hook>;
	readonly actions: ReadonlyMap<string, Hook>;
}

const DEFAULT_PRIORITY = 10;

/**
 * A registry of actions and filters. Callbacks run in ascending priority, equals in the order of
 * addition. One that is removed while its hook runs is not called any more; one that is added
 * takes part in the run when its turn is still to come.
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

/** The callbacks of one kind, actions or filters, by hook name. Filters pass on what they return. */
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

		/** What is passed on takes the place of the first of the arguments. */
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
					// Not spread: a phone would copy the list for each callback, of each block that is saved.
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

/** The place of the first handler whose turn comes after the given one, which need not be listed. */
function indexAfter(handlers: readonly Handler[], { priority, order }: Handler): number {
	const index = handlers.findIndex(
		(other) => other.priority > priority || (other.priority === priority && other.order > order),
	);
	return index < 0 ? handlers.length : index;
}

import { unlock } from '../lock-unlock';
import type { RegistryParts } from './registry';
import { Selection } from '../selection/selection';
import type { StoreInstance } from '../store-instance';
import type { Plugin } from '../types';

export interface PersistenceOptions {
	/** The key in the storage under which the values of all stores are kept. */
	storageKey: string;
	/** The storage, by default that of the browser. Without a storage, no value outlives the runtime. */
	storage?: Pick<Storage, 'getItem' | 'setItem'>;
}

type Values = Record<string, unknown>;

/** The delay before writing, in milliseconds. It turns a burst of changes into one write. */
const DELAY = 1000;

/**
 * Returns the storage. This is called inside `try` each time, because a browser may refuse even the access to
 * `localStorage`.
 */
const storageOf = ({ storage }: PersistenceOptions) => storage ?? globalThis.localStorage;

function read(options: PersistenceOptions): Values {
	try {
		const kept: unknown = JSON.parse(storageOf(options).getItem(options.storageKey) ?? '{}');
		return kindOf(kept) === 'record' ? (kept as Values) : {};
	} catch {
		return {};
	}
}

function write(options: PersistenceOptions, kept: Values): void {
	try {
		storageOf(options).setItem(options.storageKey, JSON.stringify(kept));
	} catch {
		// If the storage is full, forbidden or missing, the user loses a convenience, but never the change
		// itself.
	}
}

/**
 * Keeps the state keys that stores name in `persist`. As soon as the plug-in is used, the kept values are
 * restored, in stores that were registered before and in those that follow. After a change, values are
 * written with a delay, when the runtime has nothing else to do.
 */
export const persistence: Plugin<[options: PersistenceOptions]> = (registry, options) => {
	const kept = read(options);
	const { instances } = unlock<RegistryParts>(registry);
	const whenIdle = globalThis.requestIdleCallback ?? ((run: () => void) => run());
	let timer: ReturnType<typeof setTimeout> | undefined;

	function adopt({ store, state, setState }: StoreInstance): void {
		const keys = store.persist;
		if (!keys) {
			return;
		}
		setState(restore(state.current as Values, keys, kept[store.name]));
		// This selection is notified only if one of the keys changes, so that other changes cost nothing.
		const values = new Selection(() => state.select(pick, [keys]));
		values.watch(() => {
			kept[store.name] = values.read();
			clearTimeout(timer);
			timer = setTimeout(() => whenIdle(() => write(options, kept)), DELAY);
		});
	}

	instances.forEach(adopt);
	return {
		register(store) {
			const isNew = !instances.has(store.name);
			registry.register(store);
			if (isNew) {
				adopt(instances.get(store.name)!);
			}
		},
	};
};

const pick = (state: Values, keys: readonly string[]): Values =>
	Object.fromEntries(keys.map((key) => [key, state[key]]));

function restore(state: Values, keys: readonly string[], kept: unknown): Values {
	if (kindOf(kept) !== 'record') {
		return state;
	}
	const values = kept as Values;
	const restored = keys
		.filter((key) => Object.hasOwn(values, key))
		.map((key) => [key, restoreValue(state[key], values[key])]);
	return { ...state, ...Object.fromEntries(restored) };
}

/**
 * Returns the kept value or, if the store now has a value of another kind, the store's own value. A kept
 * record also gets the defaults that the store has added since.
 */
function restoreValue(own: unknown, value: unknown): unknown {
	if (own === undefined || own === null) {
		return value;
	}
	if (kindOf(own) !== kindOf(value)) {
		return own;
	}
	return kindOf(own) === 'record' ? { ...own, ...(value as Values) } : value;
}

function kindOf(value: unknown): string {
	if (value === null || typeof value !== 'object') {
		return value === null ? 'null' : typeof value;
	}
	return Array.isArray(value) ? 'list' : 'record';
}

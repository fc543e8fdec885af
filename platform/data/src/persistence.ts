import { unlock } from './lock-unlock';
import type { RegistryParts } from './registry';
import { Selection } from './selection';
import type { StoreInstance } from './store-instance';
import type { Plugin } from './types';

export interface PersistenceOptions {
	/** The one key under which everything is kept. */
	storageKey: string;
	/** The browser's own storage when there is one; without any, nothing outlives the runtime. */
	storage?: Pick<Storage, 'getItem' | 'setItem'>;
}

type Values = Record<string, unknown>;

const QUIET_TIME = 1000;

const isRecord = (value: unknown): value is Values =>
	typeof value === 'object' && value !== null && !Array.isArray(value);

function read({ storageKey, storage }: PersistenceOptions): Record<string, unknown> {
	try {
		const kept: unknown = JSON.parse(storage?.getItem(storageKey) ?? '{}');
		return isRecord(kept) ? kept : {};
	} catch {
		return {};
	}
}

/**
 * Keeps the state keys that stores declare with `persist`. What was kept is back as soon as the plug-in is
 * in use, in stores registered before and after. Writes wait until the stores have been quiet for a while.
 */
export const persistence: Plugin<PersistenceOptions> = (registry, given) => {
	const options = { storage: globalThis.localStorage, ...given! };
	const kept = read(options);
	const { instances } = unlock<RegistryParts>(registry);
	let timer: ReturnType<typeof setTimeout> | undefined;

	function write(): void {
		try {
			options.storage?.setItem(options.storageKey, JSON.stringify(kept));
		} catch {
			// A full or forbidden storage costs the user a convenience, never the change itself.
		}
	}

	function adopt({ store, state, setState }: StoreInstance): void {
		const keys = store.persist;
		if (!keys) {
			return;
		}
		setState(restore(state.current, keys, kept[store.name]));
		// Called back when one of the keys changes, so that other changes cost nothing.
		const values = new Selection(() => state.select((current: Values) => pick(current, keys)));
		values.watch(() => {
			kept[store.name] = values.read();
			clearTimeout(timer);
			timer = setTimeout(write, QUIET_TIME);
		});
	}

	instances.forEach(adopt);
	return {
		register(store) {
			registry.register(store);
			adopt(instances.get(store.name)!);
		},
	};
};

const pick = (state: Values, keys: readonly string[]): Values =>
	Object.fromEntries(keys.map((key) => [key, state[key]]));

/** The state with the kept values laid over its own, except where they have become another kind of thing. */
function restore(state: unknown, keys: readonly string[], kept: unknown): unknown {
	if (!isRecord(kept)) {
		return state;
	}
	const restored: Values = {};
	for (const key of keys.filter((candidate) => Object.hasOwn(kept, candidate))) {
		const [own, value] = [(state as Values)[key], kept[key]];
		if (isRecord(own) && isRecord(value)) {
			restored[key] = { ...own, ...value };
		} else if (
			own === undefined ||
			(typeof own === typeof value && !isRecord(own) && !isRecord(value))
		) {
			restored[key] = value;
		}
	}
	return { ...(state as Values), ...restored };
}

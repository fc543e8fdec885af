/*
 * Creates registries that map store names to instances and hand on to a parent what they lack.
 * Selecting, dispatching and resolving go through `find`, which tries an own instance first and
 * then the parent. Each instance is created with the source `anyStore`, which listeners that name
 * no store watch.
 */
import { lock } from './lock-unlock';
import { batch, forget } from './notify';
import { Source } from './selection';
import { type StoreInstance, createInstance } from './store-instance';
import type { Registry, StoreDescriptor } from './types';

/** What plug-ins of this package get with `unlock(registry)`. */
export interface RegistryParts {
	/** The registry's own stores by name. */
	instances: ReadonlyMap<string, StoreInstance>;
}

type NameOrStore = StoreDescriptor<unknown, unknown> | string;
type Lookup = (store: NameOrStore) => unknown;

/**
 * A registry that holds these stores. A store that it lacks is reached in its parent.
 */
export function createRegistry(
	stores: readonly StoreDescriptor<unknown, unknown>[] = [],
	parent?: Registry,
): Registry {
	const instances = new Map<string, StoreInstance>();
	const anyStore = new Source();

	/** What the own store gives, or the parent's registry for a store that only it can have. */
	function find<Found>(
		nameOrStore: NameOrStore,
		ofInstance: (instance: StoreInstance) => unknown,
		ofParent: (parent: Registry) => unknown,
	): Found {
		const name = typeof nameOrStore === 'string' ? nameOrStore : nameOrStore.name;
		const instance = instances.get(name);
		if (instance) {
			return ofInstance(instance) as Found;
		}
		if (parent) {
			return ofParent(parent) as Found;
		}
		// Reached only without a parent: an unknown name gives undefined, whereas a descriptor
		// throws.
		if (typeof nameOrStore === 'string') {
			return undefined as Found;
		}
		throw new Error(`The store "${name}" isn't registered.`);
	}

	const registry: Registry = {
		select: ((store) =>
			find(
				store,
				(instance) => instance.getSelectors(),
				({ select }) => select(store as string),
			)) as Lookup as Registry['select'],
		dispatch: ((store) =>
			find(
				store,
				(instance) => instance.getActions(),
				({ dispatch }) => dispatch(store as string),
			)) as Lookup as Registry['dispatch'],
		resolveSelect: ((store) =>
			find(
				store,
				(instance) => instance.getResolvingSelectors(),
				({ resolveSelect }) => resolveSelect(store as string),
			)) as Lookup as Registry['resolveSelect'],
		subscribe(listener, store) {
			// A new object for each subscription, so that one listener can subscribe twice and
			// leave each time separately.
			const watcher = { stale: false, notify: listener };
			const sources = store
				? find<readonly Source[] | undefined>(
						store,
						(instance) => instance.sources,
						() => undefined,
					)
				: [anyStore];
			// The parent is followed too if no store is named or the named one isn't an own store.
			// For an own store, the parent isn't asked.
			const leaveParent = !store || !sources ? parent?.subscribe(listener, store) : undefined;
			sources?.forEach((source) => source.watchers.add(watcher));
			return () => {
				sources?.forEach((source) => source.watchers.delete(watcher));
				forget(watcher);
				leaveParent?.();
			};
		},
		batch,
		register(store) {
			instances.set(store.name, createInstance(store, registry, anyStore));
		},
		use(plugin, options) {
			// The plug-in gets a copy with the functions so far, so that its replacement can call
			// the previous one and not itself. `registry` is changed in place, because the
			// instances were created with this very object.
			Object.assign(registry, plugin({ ...registry }, options));
		},
	};
	lock(registry, { instances } satisfies RegistryParts);
	// This must follow the assignment of `registry`, which `register` passes to each instance.
	stores.forEach((store) => registry.register(store));
	return registry;
}

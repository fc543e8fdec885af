import { lock, unlock } from '../lock-unlock';
import { Source, batch, forget } from '../selection/notify';
import { type StoreInstance, type StoreParts, createInstance } from '../store-instance';
import type { Registry, StoreDescriptor } from '../types';

/** The parts of a registry that `unlock` returns within this package. */
export interface RegistryParts {
	/** The registry's own stores by name. */
	instances: ReadonlyMap<string, StoreInstance>;
	/** For the registry and each registry around it, the source for listeners that follow all stores. */
	anyStore: readonly Source[];
}

type NameOrStore = StoreDescriptor<unknown, unknown> | string;

const nameOf = (store: NameOrStore) => (typeof store === 'string' ? store : store.name);

/** Creates a registry with these stores. A store that it lacks is looked up in its parent. */
export function createRegistry(
	stores: readonly StoreDescriptor<unknown, unknown>[] = [],
	parent?: Registry,
): Registry {
	const instances = new Map<string, StoreInstance>();
	const ownStores = new Source();
	const outerStores = parent ? unlock<RegistryParts>(parent).anyStore : [];
	const anyStore = [ownStores, ...outerStores];

	function lookUp<Part extends keyof StoreParts>(part: Part) {
		const find = (store: NameOrStore): unknown => {
			const instance = instances.get(nameOf(store));
			if (instance) {
				return instance.getParts()[part];
			}
			if (parent) {
				return parent[part](store as string);
			}
			if (typeof store === 'string') {
				return undefined;
			}
			throw new Error(`The store "${store.name}" isn't registered.`);
		};
		return find as Registry[Part];
	}

	const registry: Registry = {
		select: lookUp('select'),
		dispatch: lookUp('dispatch'),
		resolveSelect: lookUp('resolveSelect'),
		subscribe(listener, store) {
			const instance = store && instances.get(nameOf(store));
			if (store && !instance && parent) {
				return parent.subscribe(listener, store);
			}
			const watcher = { stale: false, notify: listener };
			const sources = instance ? [instance.anything] : anyStore;
			sources.forEach(({ watchers }) => watchers.add(watcher));
			return () => {
				sources.forEach(({ watchers }) => watchers.delete(watcher));
				forget(watcher);
			};
		},
		batch,
		register(store) {
			if (instances.has(store.name)) {
				// The first store stays, because it has the state that was written so far.
				console.error(`The store "${store.name}" is already registered.`);
				return;
			}
			instances.set(store.name, createInstance(store, registry, ownStores));
		},
		use(plugin, ...options) {
			Object.assign(registry, plugin({ ...registry }, ...options));
		},
	};
	lock(registry, { instances, anyStore } satisfies RegistryParts);
	stores.forEach((store) => registry.register(store));
	return registry;
}

import {
	type ActionMap,
	type SelectorMap,
	type StoreDescriptor,
	type StoreOptions,
	createStore,
	register,
} from '@veltrane/data';

/** Holds the one connection store of a runtime. */
export class StoreHolder {
	static store: StoreDescriptor<unknown, unknown> | undefined;

	/** Makes and registers the store at the first call; every later one gives that store, whatever it names. */
	static mayBeInit<Selectors extends SelectorMap, Actions extends ActionMap>(
		storeId: string,
		config: StoreOptions<Selectors, Actions>,
	): StoreDescriptor<Selectors, Actions> {
		if (!StoreHolder.store) {
			StoreHolder.store = createStore(storeId, config);
			register(StoreHolder.store);
		}
		return StoreHolder.store as StoreDescriptor<Selectors, Actions>;
	}
}

import {
	type ActionMap,
	type SelectorMap,
	type StoreDescriptor,
	type StoreOptions,
	createStore,
	register,
} from '@veltrane/data';

/**
 * Holds the store that says how the site is connected to the plug-in's services. There is only one in the
 * runtime.
 */
export class StoreHolder {
	static store: StoreDescriptor<unknown, unknown> | undefined;

	/**
	 * Creates and registers the store at the first call. Later calls return that store, even if they pass
	 * another id.
	 */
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

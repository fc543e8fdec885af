import { lock, unlock } from './lock-unlock';
import type { ActionMap, SelectorMap, StoreDescriptor, StoreOptions } from './types';

/** What `unlock` gives for a store's description. */
export interface PrivateParts {
	selectors: SelectorMap;
	actions: ActionMap;
	registerPrivateSelectors(selectors: SelectorMap): void;
	registerPrivateActions(actions: ActionMap): void;
}

/** Describes a store; it lives once it is registered, in each registry as an instance of its own. */
export function createStore<Selectors extends SelectorMap, Actions extends ActionMap>(
	name: string,
	options: StoreOptions<Selectors, Actions>,
): StoreDescriptor<Selectors, Actions> {
	const store = { name, ...options };
	const parts: PrivateParts = {
		selectors: {},
		actions: {},
		// Replaced, never changed in place: instances see by the object whether something was added.
		registerPrivateSelectors(selectors) {
			parts.selectors = joined(parts.selectors, selectors);
		},
		registerPrivateActions(actions) {
			parts.actions = joined(parts.actions, actions);
		},
	};
	lock(store, parts);
	return store;
}

/** Both together, without reading them: on a phone that would run the modules they come from. */
const joined = <Functions extends object>(former: Functions, added: Functions): Functions =>
	Object.defineProperties({} as Functions, {
		...Object.getOwnPropertyDescriptors(former),
		...Object.getOwnPropertyDescriptors(added),
	});

export const privatePartsOf = (store: StoreDescriptor<unknown, unknown>) =>
	unlock<PrivateParts>(store);

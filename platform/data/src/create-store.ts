import { lock, unlock } from './lock-unlock';
import type { ActionMap, SelectorMap, StoreDescriptor, StoreOptions } from './types';

/** What `unlock` gives for a store's description. */
export interface PrivateParts {
	selectors: SelectorMap;
	actions: ActionMap;
	registerPrivateSelectors(selectors: SelectorMap): void;
	registerPrivateActions(actions: ActionMap): void;
}

const NONE = {};

/** Nearly every store gets its private parts at once, and then needs no copy of them. */
const added = <Table extends object>(former: Table, table: Table): Table =>
	former === NONE ? table : (joinTables(former, table) as Table);

/** Describes a store; it lives once it is registered, in each registry as an instance of its own. */
export function createStore<Selectors extends SelectorMap, Actions extends ActionMap>(
	name: string,
	options: StoreOptions<Selectors, Actions>,
): StoreDescriptor<Selectors, Actions> {
	const store = { name, ...options };
	const parts: PrivateParts = {
		selectors: NONE,
		actions: NONE,
		// Replaced, never changed in place: instances see by the object whether something was added.
		registerPrivateSelectors(selectors) {
			parts.selectors = added(parts.selectors, selectors);
		},
		registerPrivateActions(actions) {
			parts.actions = added(parts.actions, actions);
		},
	};
	lock(store, parts);
	return store;
}

/**
 * The functions of all tables in one; of two with one name the later counts. None of them is read before it is
 * used: on a phone that would run the module it comes from.
 */
export function joinTables<Tables extends readonly object[]>(...tables: Tables): Joined<Tables> {
	const joined = {};
	for (const table of tables) {
		for (const name of Object.keys(table)) {
			const get = () => Reflect.get(table, name) as unknown;
			Object.defineProperty(joined, name, { get, enumerable: true, configurable: true });
		}
	}
	return joined as Joined<Tables>;
}

type Joined<Tables extends readonly object[]> = Tables extends readonly [
	infer First extends object,
	...infer Rest extends readonly object[],
]
	? Omit<First, keyof Joined<Rest>> & Joined<Rest>
	: unknown;

export const privatePartsOf = (store: StoreDescriptor<unknown, unknown>) =>
	unlock<PrivateParts>(store);

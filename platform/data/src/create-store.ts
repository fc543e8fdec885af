import { lock, unlock } from './lock-unlock';
import type { ActionMap, SelectorMap, StoreDescriptor, StoreOptions } from './types';

/** The private parts that `unlock` returns for a store's description. */
export interface PrivateParts {
	selectors: SelectorMap;
	actions: ActionMap;
	registerPrivateSelectors(selectors: SelectorMap): void;
	registerPrivateActions(actions: ActionMap): void;
}

const NONE = {};

/**
 * Returns the functions of both tables. If there are no former ones, as in nearly every store, returns
 * `table` itself instead of a copy.
 */
const added = <Table extends object>(former: Table, table: Table): Table =>
	former === NONE ? table : (joinTables(former, table) as Table);

/** Describes a store. Each registry in which the store is registered creates an instance of its own. */
export function createStore<Selectors extends SelectorMap, Actions extends ActionMap>(
	name: string,
	options: StoreOptions<Selectors, Actions>,
): StoreDescriptor<Selectors, Actions> {
	const store = { name, ...options };
	const parts: PrivateParts = {
		selectors: NONE,
		actions: NONE,
		// `parts.selectors` and `parts.actions` are replaced, never changed in place: a store's instances
		// compare the objects to see whether something was added.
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
 * Returns the functions of all tables in one table. If a name is repeated, the last function counts. Each
 * function is read from its table only when it is used, because reading it makes a phone run the module that
 * defines it.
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

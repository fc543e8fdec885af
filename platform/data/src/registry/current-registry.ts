import type { Registry, Select } from '../types';
import { withWeakMapCache } from '../with-weak-map-cache';

let current: Registry | undefined;

/** Makes the registry the current one. Returns the previous one, which the caller must restore afterwards. */
export function enterRegistry(registry: Registry | undefined): Registry | undefined {
	const outer = current;
	current = registry;
	return outer;
}

/**
 * Returns a function that forwards each call to the function that `create` has returned for the current
 * registry. `create` is called once for each registry.
 */
function perRegistry<Run extends (...args: never[]) => unknown>(
	create: (registry: Registry) => Run,
): Run {
	const runOf = withWeakMapCache(create);
	return ((...args) => runOf(current!)(...args)) as Run;
}

/**
 * Creates a selector that reads other stores. `create` gets the `select` of the registry whose store is being
 * read. If the selector is called by itself, that is the default registry.
 */
export const createRegistrySelector = <Selector extends (...args: never[]) => unknown>(
	create: (select: Select) => Selector,
): Selector =>
	perRegistry((registry) => create(((store: string) => registry.select(store)) as Select));

/** Creates a control that needs the registry of the store whose action yielded. */
export const createRegistryControl = <Control extends (action: never) => unknown>(
	create: (registry: Registry) => Control,
): Control => perRegistry(create);

import type { Registry, Select } from '../types';
import { withWeakMapCache } from '../with-weak-map-cache';

let current: Registry | undefined;

/** Makes the registry the current one and gives the one before, to be put back afterwards. */
export function enterRegistry(registry: Registry | undefined): Registry | undefined {
	const outer = current;
	current = registry;
	return outer;
}

/** A function that is made once for each registry and runs as that of the current one. */
function perRegistry<Run extends (...args: never[]) => unknown>(
	create: (registry: Registry) => Run,
): Run {
	const runOf = withWeakMapCache(create);
	return ((...args) => runOf(current!)(...args)) as Run;
}

/**
 * A selector that reads other stores: it gets `select` of the registry whose store is being read, or of
 * the default one when it is called by itself.
 */
export const createRegistrySelector = <Selector extends (...args: never[]) => unknown>(
	create: (select: Select) => Selector,
): Selector =>
	perRegistry((registry) => create(((store: string) => registry.select(store)) as Select));

/** A control that needs the registry whose store yielded the action. */
export const createRegistryControl = <Control extends (action: never) => unknown>(
	create: (registry: Registry) => Control,
): Control => perRegistry(create);

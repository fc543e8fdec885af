import { type DependencyList, useMemo, useRef, useSyncExternalStore } from 'react';
import { Selection } from '../selection/selection';
import type { BoundSelectors, Registry, Select, StoreDescriptor } from '../types';
import { useRegistry } from './registry-context';

/**
 * Returns what `mapSelect` reads from the stores. `mapSelect` runs again when something that it read has
 * changed, or one of `deps`. Without `deps`, it runs at every rendering. The view is rendered again only if
 * the result is different (compared shallowly). If a store is passed in place of `mapSelect`, returns the
 * store's selectors without following changes.
 */
export function useSelect<Result>(
	mapSelect: (select: Select, registry: Registry) => Result,
	deps?: DependencyList,
): Result;
export function useSelect<Selectors>(
	store: StoreDescriptor<Selectors, unknown>,
): BoundSelectors<Selectors>;
export function useSelect(
	subject: ((select: Select, registry: Registry) => unknown) | StoreDescriptor<unknown, unknown>,
	deps?: DependencyList,
): unknown {
	const registry = useRegistry();
	const shown = useRef<{ answer?: unknown }>({}).current;
	const selection = useMemo(
		() =>
			new Selection(
				() =>
					typeof subject === 'function'
						? subject(registry.select, registry)
						: registry.select(subject),
				shown,
			),
		// oxlint-disable-next-line react/exhaustive-deps, react/use-memo -- the caller names them
		deps ? [registry, ...deps] : [registry, subject],
	);
	return useSyncExternalStore(selection.watch, selection.read);
}

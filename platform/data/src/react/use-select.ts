import { type DependencyList, useMemo, useRef, useSyncExternalStore } from 'react';
import { Selection } from '../selection/selection';
import type { BoundSelectors, Registry, Select, StoreDescriptor } from '../types';
import { useRegistry } from './registry-context';

/**
 * What `mapSelect` makes of the stores. It runs again when something that it read, or one of `deps`, has
 * changed, and the view is drawn again only when the result is another one (compared shallowly). Without
 * `deps` it runs at every drawing. With a store in place of a function: its selectors, read without
 * following changes.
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

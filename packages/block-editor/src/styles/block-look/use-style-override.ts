import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { useEffect, useId } from 'react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Dispatch } from '../../store/actions/thunk';
import type { StyleOverride } from '../../store/state/types';

const pendingStyleOverrides = new WeakMap<Registry, Map<string, StyleOverride>>();

const actionsOf = (registry: Registry) => unlock<Dispatch>(registry.dispatch(store));

/** The overrides that are collected until the current task ends, and then reach the store as one change. */
function pendingOf(registry: Registry): Map<string, StyleOverride> {
	const waiting = pendingStyleOverrides.get(registry);
	if (waiting) return waiting;
	const pending = new Map<string, StyleOverride>();
	pendingStyleOverrides.set(registry, pending);
	queueMicrotask(() => {
		pendingStyleOverrides.delete(registry);
		registry.batch(() => {
			for (const [id, override] of pending) actionsOf(registry).setStyleOverride(id, override);
		});
	});
	return pending;
}

/** Adds a style sheet or SVG drawings to the canvas until the view is unmounted. */
export function useStyleOverride({
	id,
	css,
	assets,
	__unstableType,
	clientId,
}: StyleOverride = {}): void {
	const registry = useRegistry();
	const ownId = useId();
	useEffect(() => {
		if (!css && !assets) return undefined;
		const key = id || ownId;
		pendingOf(registry).set(key, { id, css, assets, __unstableType, clientId });
		return () => {
			const wasPending = pendingStyleOverrides.get(registry)?.delete(key);
			if (!wasPending) actionsOf(registry).deleteStyleOverride(key);
		};
	}, [registry, ownId, id, css, assets, __unstableType, clientId]);
}

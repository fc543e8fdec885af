/*
 * Derives a container's list settings from its options, its layout and the lock around it, and
 * writes them to the store after rendering. The settings object keeps its identity while its
 * members are equal, so a render that changes nothing causes no write. Writes from several
 * containers gather in one map per registry, which a microtask passes on in a single update.
 */
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { deprecated } from '@veltrane/deprecated';
import { useLayoutEffect } from 'react';
import { type Layout, getLayoutType } from '../../styles/layout';
import { store } from '../../store';
import type { BlockListSettings, TemplateLock } from '../../store/state/types';
import { useStable } from './use-stable';
import type { InnerBlocksOptions } from './types';

/** The settings that were collected during the current render. They are written to the store together. */
const waiting = new WeakMap<Registry, Map<string, BlockListSettings>>();

/**
 * The first call of a round creates the map and queues the update; later calls only add to the
 * map. If a container writes twice in a round, the later settings win.
 */
function write(registry: Registry, clientId: string, settings: BlockListSettings): void {
	const pending = waiting.get(registry);
	if (pending) {
		pending.set(clientId, settings);
		return;
	}
	waiting.set(registry, new Map([[clientId, settings]]));
	queueMicrotask(() => {
		const all = waiting.get(registry)!;
		// Removed before the store is updated, so that settings which arrive during the update are written in
		// a further round.
		waiting.delete(registry);
		registry.dispatch(store).updateBlockListSettings(Object.fromEntries(all));
	});
}

const retired = (name: string, alternative: string) =>
	deprecated(name, { alternative, since: '6.3', version: '6.4' });

/**
 * Drops only undefined values; `false` and `null` stay, since a container may set them on purpose.
 */
function withoutAbsent<Settings extends object>(settings: Settings): Settings {
	return Object.fromEntries(
		Object.entries(settings).filter(([, value]) => value !== undefined),
	) as Settings;
}

/** Stores which blocks a container accepts, and how it arranges them. */
export function useInnerBlockListSettings(
	clientId: string,
	parentLock: TemplateLock,
	options: InnerBlocksOptions,
	layout: Layout,
): void {
	const registry = useRegistry();
	const { templateLock, __experimentalDefaultBlock, __experimentalDirectInsert } = options;
	// The two lists are held stable by themselves because containers may pass a new array on each
	// render, which would make the outer shallow comparison fail every time. An own `templateLock`
	// of `false` lifts a parent's "all", but not "contentOnly", which always passes down.
	const settings: BlockListSettings = useStable({
		allowedBlocks: useStable(options.allowedBlocks),
		prioritizedInserterBlocks: useStable(options.prioritizedInserterBlocks),
		templateLock:
			templateLock === undefined || parentLock === 'contentOnly' ? parentLock : templateLock,
		orientation: options.orientation ?? getLayoutType(layout.type)?.getOrientation(layout),
		...withoutAbsent({
			__experimentalCaptureToolbars: options.__experimentalCaptureToolbars,
			defaultBlock: options.defaultBlock ?? __experimentalDefaultBlock,
			directInsert: options.directInsert ?? __experimentalDirectInsert,
		}),
	});
	if (__experimentalDefaultBlock !== undefined) {
		retired('__experimentalDefaultBlock', 'defaultBlock');
	}
	if (__experimentalDirectInsert !== undefined) {
		retired('__experimentalDirectInsert', 'directInsert');
	}
	if (settings.directInsert !== undefined && typeof settings.directInsert !== 'boolean') {
		deprecated('Using `Function` as a `directInsert` argument', {
			alternative: '`boolean` values',
			since: '6.5',
		});
	}
	// Depends on the identity of `settings`, so it relies on `useStable` above to run only after a
	// real change.
	useLayoutEffect(() => write(registry, clientId, settings), [registry, clientId, settings]);
}

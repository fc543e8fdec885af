import { createHigherOrderComponent } from '@veltrane/compose';
import { debounce } from '@veltrane/compose/plain';
import { addAction, applyFilters, filters, removeAction } from '@veltrane/hooks';
import { useSyncExternalStore } from 'react';
import type { ComponentType } from 'react';

/** Plug-ins add their handlers in bursts: one filtering serves them all. */
const WAIT = 16;

/** What has to happen when handlers of a hook come or go, by the hook's name. */
const followers = new Map<string, Set<() => void>>();

/** Views of the same hook share one listener, as leaving removes every listener of the namespace. */
function followHook(hookName: string, onChange: () => void): () => void {
	const namespace = `core/with-filters/${hookName}`;
	const ofHook = followers.get(hookName) ?? new Set();
	if (ofHook.size === 0) {
		const listen = (changedHook: string) => {
			if (changedHook === hookName) {
				ofHook.forEach((follow) => follow());
			}
		};
		followers.set(hookName, ofHook);
		addAction('hookAdded', namespace, listen);
		addAction('hookRemoved', namespace, listen);
	}
	ofHook.add(onChange);
	return () => {
		ofHook.delete(onChange);
		if (ofHook.size === 0) {
			removeAction('hookAdded', namespace);
			removeAction('hookRemoved', namespace);
		}
	};
}

/**
 * Lets filters of the hook put another view in place of this one. Handlers that come or go while
 * the view is shown take effect at once.
 */
export function withFilters(hookName: string) {
	return <Props extends object>(View: ComponentType<Props>): ComponentType<Props> =>
		createHigherOrderComponent<Props, Props>((Original) => {
			let current: ComponentType<Props> | undefined;
			let handlers: unknown;
			const filter = () => {
				current = applyFilters(hookName, Original);
				handlers = filters.get(hookName)?.handlers;
				return current;
			};

			const instances = new Set<() => void>();
			// Handlers come and go unheard while it isn't shown. Without such a change it stays the same view:
			// another one would mount anew the instance that takes the place of the last.
			const read = () =>
				!current || (instances.size === 0 && handlers !== filters.get(hookName)?.handlers)
					? filter()
					: current;
			const filterAgain = debounce(() => {
				filter();
				instances.forEach((redraw) => redraw());
			}, WAIT);

			let unfollow: () => void;
			const subscribe = (redraw: () => void) => {
				if (instances.size === 0) {
					read();
					unfollow = followHook(hookName, filterAgain);
				}
				instances.add(redraw);
				return () => {
					instances.delete(redraw);
					if (instances.size === 0) {
						unfollow();
					}
				};
			};

			return function Filtered(props) {
				const Current = useSyncExternalStore(subscribe, read);
				return <Current {...props} />;
			};
		}, 'withFilters')(View);
}

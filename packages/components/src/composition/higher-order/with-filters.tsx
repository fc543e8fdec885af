import { createHigherOrderComponent } from '@veltrane/compose';
import { debounce } from '@veltrane/compose/plain';
import { addAction, applyFilters, filters, removeAction } from '@veltrane/hooks';
import { useSyncExternalStore } from 'react';
import type { ComponentType } from 'react';

/**
 * How long to wait for further handlers before filtering again, in milliseconds: plug-ins add their handlers
 * in bursts.
 */
const WAIT = 16;

/** The functions to call when handlers of a hook are added or removed, by the hook's name. */
const followers = new Map<string, Set<() => void>>();

/**
 * Calls `onChange` when handlers of the hook are added or removed. All views of a hook share one listener,
 * because `removeAction` removes every listener of the namespace.
 */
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
 * Lets filters of the hook replace the view with another one. Handlers that are added or removed while the
 * view is mounted take effect at once.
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
			// While no instance is mounted, nobody listens for changed handlers, so `read` compares them. If
			// they are the same, the filtered view must stay the same too: React would remount an instance
			// whose view is replaced.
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

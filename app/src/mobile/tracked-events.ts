import type { Dispatch, Plugin } from '@veltrane/data';

type Handler = (...args: never[]) => void;
type Actions = Record<string, (...args: never[]) => unknown>;

/** The actions to report, by store name and action name. Each handler gets the arguments of its action. */
export const trackedEvents: Record<string, Record<string, Handler>> = {};

/** A registry plug-in that calls the handlers of `trackedEvents` whenever one of their actions is dispatched. */
export const trackEvents: Plugin = (registry) => {
	// The copies of the stores' actions. Each store has only one copy, because views compare the object that
	// `dispatch` returns by identity.
	const tracked = new WeakMap<Actions, Actions>();

	function dispatch(store: string | { name: string }): Actions | undefined {
		const actions: Actions | undefined = registry.dispatch(store as string);
		const handlers = trackedEvents[typeof store === 'string' ? store : store.name];
		if (!actions || !handlers) {
			return actions;
		}
		let copy = tracked.get(actions);
		if (!copy) {
			// `unlock` still finds the store's private actions on a shallow copy.
			copy = { ...actions, ...withHandlers(actions, handlers) };
			tracked.set(actions, copy);
		}
		return copy;
	}

	return { dispatch: dispatch as Dispatch };
};

function withHandlers(actions: Actions, handlers: Record<string, Handler>): Actions {
	const reported = Object.entries(handlers).flatMap(([name, handler]) => {
		const action = actions[name];
		return action ? [[name, tellFirst(handler, action)] as const] : [];
	});
	return Object.fromEntries(reported);
}

function tellFirst(handler: Handler, action: (...args: never[]) => unknown) {
	return (...args: never[]) => {
		try {
			handler(...args);
		} catch {
			// An action must not fail because its report did.
		}
		return action(...args);
	};
}

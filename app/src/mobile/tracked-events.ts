import type { Dispatch, Plugin } from '@veltrane/data';

type Handler = (...args: never[]) => void;
type Actions = Record<string, (...args: never[]) => unknown>;

/** Which actions are reported, by store and action name; a handler gets the action's arguments. */
export const trackedEvents: Record<string, Record<string, Handler>> = {};

/** Has the registry tell the table's handlers of every action that is dispatched through it. */
export const trackEvents: Plugin = (registry) => {
	// One copy for each store: views compare the actions they are given.
	const tracked = new WeakMap<Actions, Actions>();

	function dispatch(store: string | { name: string }): Actions | undefined {
		const actions: Actions | undefined = registry.dispatch(store as string);
		const handlers = trackedEvents[typeof store === 'string' ? store : store.name];
		if (!actions || !handlers) {
			return actions;
		}
		let copy = tracked.get(actions);
		if (!copy) {
			// A shallow copy still unlocks to the store's private actions.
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
			// Nobody's work may fail because a report of it did.
		}
		return action(...args);
	};
}

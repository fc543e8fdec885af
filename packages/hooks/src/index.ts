import { createHooks } from './create-hooks';

export { createHooks };
export type { Handler, Hook, HookCallback, Hooks } from './create-hooks';

/** The shared registry of all packages, whose functions this module exports. */
export const defaultHooks = createHooks();

export const {
	addAction,
	addFilter,
	removeAction,
	removeFilter,
	removeAllActions,
	removeAllFilters,
	hasAction,
	hasFilter,
	doAction,
	applyFilters,
	currentAction,
	currentFilter,
	doingAction,
	doingFilter,
	didAction,
	didFilter,
	actions,
	filters,
} = defaultHooks;

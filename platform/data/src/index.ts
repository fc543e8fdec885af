export { combineReducers } from './combine-reducers';
export { createSelector } from './selection/create-selector';
export { type PrivateParts, createStore, joinTables } from './create-store';
export { createRegistryControl, createRegistrySelector } from './registry/current-registry';
export {
	defaultRegistry,
	dispatch,
	register,
	resolveSelect,
	select,
	subscribe,
	use,
} from './registry/default-registry';
export { createPartSelector } from './selection/followed-state';
export { EMPTY_ARRAY, EMPTY_OBJECT } from './empty';
export { once } from './once';
export { batch, batchTyped, notifyWaitingViews } from './selection/notify';
export { type PersistenceOptions, persistence } from './registry/persistence';
export { createRegistry } from './registry/registry';
export type * from './types';
export { withWeakMapCache } from './with-weak-map-cache';

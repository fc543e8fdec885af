export { combineReducers } from './combine-reducers';
export { createSelector } from './create-selector';
export { createStore } from './create-store';
export { createRegistryControl, createRegistrySelector } from './current-registry';
export {
	defaultRegistry,
	dispatch,
	register,
	resolveSelect,
	select,
	subscribe,
	use,
} from './default-registry';
export { createPartSelector } from './followed-state';
export { EMPTY_ARRAY, EMPTY_OBJECT } from './empty';
export { batch } from './notify';
export { type PersistenceOptions, persistence } from './persistence';
export { createRegistry } from './registry';
export type * from './types';

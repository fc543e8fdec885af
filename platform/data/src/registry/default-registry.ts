import { enterRegistry } from './current-registry';
import { createRegistry } from './registry';
import type { Dispatch, Registry, ResolveSelect, Select } from '../types';

/** The registry that packages register their stores in when they load. */
export const defaultRegistry = createRegistry();
enterRegistry(defaultRegistry);

// Looked up at each call: a plug-in may have replaced the registry's own functions.
export const select = ((store: string) => defaultRegistry.select(store)) as Select;
export const dispatch = ((store: string) => defaultRegistry.dispatch(store)) as Dispatch;
export const resolveSelect = ((store: string) =>
	defaultRegistry.resolveSelect(store)) as ResolveSelect;
export const subscribe: Registry['subscribe'] = (...args) => defaultRegistry.subscribe(...args);
export const register: Registry['register'] = (store) => defaultRegistry.register(store);
export const use: Registry['use'] = (...args) => defaultRegistry.use(...args);

import { enterRegistry } from './current-registry';
import { createRegistry } from './registry';
import type { Dispatch, Registry, ResolveSelect, Select } from '../types';

/** The registry in which packages register their stores when they load. */
export const defaultRegistry = createRegistry();
enterRegistry(defaultRegistry);

// The registry's functions are looked up at each call, because a plug-in may have replaced them.
export const select = ((store: string) => defaultRegistry.select(store)) as Select;
export const dispatch = ((store: string) => defaultRegistry.dispatch(store)) as Dispatch;
export const resolveSelect = ((store: string) =>
	defaultRegistry.resolveSelect(store)) as ResolveSelect;
export const subscribe: Registry['subscribe'] = (...args) => defaultRegistry.subscribe(...args);
export const register: Registry['register'] = (store) => defaultRegistry.register(store);
export const use: Registry['use'] = (...args) => defaultRegistry.use(...args);

/*
 * This hook takes `dispatch` from the registry in the React context, so that a view's actions go
 * to the stores of the nearest provider.
 */
import type {
	ActionsByName,
	BoundActions,
	Dispatch,
	StoreDescriptor,
	StoresByName,
	Unchecked,
} from '../types';
import { useRegistry } from './registry-context';

/** Returns the store's actions or, without a store, the registry's `dispatch`. */
export function useDispatch(): Dispatch;
export function useDispatch<Actions>(
	store: StoreDescriptor<unknown, Actions>,
): BoundActions<Actions>;
export function useDispatch<Name extends keyof StoresByName>(name: Name): ActionsByName<Name>;
export function useDispatch(name: string): Unchecked;
export function useDispatch(store?: StoreDescriptor<unknown, unknown> | string): unknown {
	const { dispatch } = useRegistry();
	// The cast is for the type checker alone: a descriptor is passed on as it is.
	return store ? dispatch(store as string) : dispatch;
}

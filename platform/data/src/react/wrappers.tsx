import { type ComponentType, useLayoutEffect, useMemo, useRef } from 'react';
import type { Dispatch, Registry, Select } from '../types';
import { useRegistry } from './registry-context';
import { useSelect } from './use-select';

/** A function that wraps a view. The props that the wrapper adds become optional. */
type Wrapper<Added> = <Props extends object>(
	View: ComponentType<Props>,
) => ComponentType<Omit<Props, keyof Added> & Partial<Added>>;

function wrap<Added extends object>(
	name: string,
	useAdded: (ownProps: object) => Added,
): Wrapper<Added> {
	return ((View: ComponentType<object>) => {
		const Wrapped = (ownProps: object) => <View {...ownProps} {...useAdded(ownProps)} />;
		Wrapped.displayName = `${name}(${View.displayName ?? View.name})`;
		return Wrapped;
	}) as Wrapper<Added>;
}

/** Adds to a view's props what `mapSelect` reads from the stores, and follows changes. */
export function withSelect<Added extends object, Own = Record<string, unknown>>(
	mapSelect: (select: Select, ownProps: Own, registry: Registry) => Added,
): Wrapper<Added> {
	return wrap('WithSelect', (ownProps) =>
		useSelect((select, registry) => mapSelect(select, ownProps as Own, registry)),
	);
}

/**
 * Adds the functions that `mapDispatch` returns to a view's props. They stay the same between renderings, and
 * always use the latest props.
 */
export function withDispatch<
	Added extends Readonly<Record<string, (...args: never[]) => unknown>>,
	Own = Record<string, unknown>,
>(mapDispatch: (dispatch: Dispatch, ownProps: Own, registry: Registry) => Added): Wrapper<Added> {
	return wrap('WithDispatch', (ownProps) => {
		const registry = useRegistry();
		const latest = useRef(ownProps);
		useLayoutEffect(() => {
			latest.current = ownProps;
		});
		return useMemo(() => {
			const mapLatest = () => mapDispatch(registry.dispatch, latest.current as Own, registry);
			const names = Object.keys(mapLatest());
			const callLatest = (name: string) => [
				name,
				(...args: never[]) => mapLatest()[name]!(...args),
			];
			return Object.fromEntries(names.map(callLatest)) as Added;
		}, [registry]);
	});
}

/** Adds the prop `registry` to a view: the registry that the view uses. */
export const withRegistry: Wrapper<{ registry: Registry }> = wrap('WithRegistry', () => ({
	registry: useRegistry(),
}));

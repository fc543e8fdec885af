import { fastDeepEqual } from '@veltrane/compose/plain';
import { createContext, memo, useContext, useMemo, useRef } from 'react';
import type { ReactNode } from 'react';

import { useUpdateEffect } from '../../css/rules';
import { warning } from '../warning';

/** The default properties of components, by the component's name. */
export type ContextValue = Readonly<Record<string, unknown>>;

const EMPTY: ContextValue = {};

export const ComponentsContext = createContext(EMPTY);

export const useComponentsContext = () => useContext(ComponentsContext);

const isPlainObject = (value: unknown): value is ContextValue =>
	typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** Merges two objects and the plain objects within them. The values of `over` take precedence. */
function merge(under: ContextValue, over: ContextValue): ContextValue {
	const merged: Record<string, unknown> = { ...under };
	for (const [key, value] of Object.entries(over)) {
		const held = under[key];
		merged[key] = isPlainObject(held) && isPlainObject(value) ? merge(held, value) : value;
	}
	return merged;
}

/** Gives the components inside it default properties, which take precedence over those of outer providers. */
export const ContextSystemProvider = memo(function ContextSystemProvider({
	value = EMPTY,
	children,
}: {
	value?: ContextValue;
	children?: ReactNode;
}) {
	const surrounding = useComponentsContext();
	const merged = useMemo(() => merge(surrounding, value), [surrounding, value]);
	const first = useRef(value).current;
	useUpdateEffect(() => {
		if (value !== first && fastDeepEqual(value, first)) {
			warning(`Please memoize your context: ${JSON.stringify(value)}`);
		}
	}, [value]);
	return <ComponentsContext value={merged}>{children}</ComponentsContext>;
});

import { createHigherOrderComponent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import type { ComponentType } from 'react';
import { store } from './store';

function useMatches<Name extends string>(queries: Readonly<Record<Name, string>>) {
	return useSelect(
		(select) => {
			const { isViewportMatch } = select(store);
			const names = Object.keys(queries) as Name[];
			return Object.fromEntries(
				names.map((name) => [name, isViewportMatch(queries[name])]),
			) as Record<Name, boolean>;
		},
		[queries],
	);
}

/** Adds one boolean prop for each query to a view: whether the window matches the query. */
export const withViewportMatch = <Name extends string>(queries: Readonly<Record<Name, string>>) =>
	createHigherOrderComponent(
		<Props extends object>(View: ComponentType<Props>) =>
			function WithViewportMatch(props: Omit<Props, Name>) {
				return <View {...(props as Props)} {...useMatches(queries)} />;
			},
		'withViewportMatch',
	);

/** Makes a view render only if the window matches the query. */
export const ifViewportMatches = (query: string) => {
	const queries = { isViewportMatch: query };
	return createHigherOrderComponent(
		<Props extends object>(View: ComponentType<Props>) =>
			function IfViewportMatches(props: Props) {
				const matches = useMatches(queries);
				return matches.isViewportMatch ? <View {...props} {...matches} /> : null;
			},
		'ifViewportMatches',
	);
};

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

/** Wraps a view so that it gets each named property true or false, as the window matches its query. */
export const withViewportMatch = <Name extends string>(queries: Readonly<Record<Name, string>>) =>
	createHigherOrderComponent(
		<Props extends object>(View: ComponentType<Props>) =>
			function WithViewportMatch(props: Omit<Props, Name>) {
				return <View {...(props as Props)} {...useMatches(queries)} />;
			},
		'withViewportMatch',
	);

/** Wraps a view so that it is drawn only in a window that matches the query. */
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

import { memo } from 'react';
import type { ComponentType } from 'react';

/**
 * Returns a function that wraps views. The display name of a wrapped view consists of `name` and the name of
 * the view inside.
 */
export function createHigherOrderComponent<Inner, Outer>(
	map: (View: ComponentType<Inner>) => ComponentType<Outer>,
	name: string,
): (View: ComponentType<Inner>) => ComponentType<Outer> {
	return (View) => {
		const Outer = map(View);
		Outer.displayName = `${name}(${View.displayName || View.name || 'Component'})`;
		return Outer;
	};
}

/** Returns a function that wraps views, and gives them the props that the hook `useProvided` returns. */
export function createProvider<Provided extends object>(
	useProvided: (View: object) => Provided,
	name: string,
) {
	return <Props extends Provided>(
		View: ComponentType<Props>,
	): ComponentType<Omit<Props, keyof Provided>> =>
		createHigherOrderComponent<Props, Omit<Props, keyof Provided>>(
			(Inner) =>
				function Provider(props) {
					return <Inner {...(props as Props)} {...useProvided(View)} />;
				},
			name,
		)(View);
}

/** Returns a view that is rendered again only when one of its props has changed. */
export function pure<Props extends object>(View: ComponentType<Props>): ComponentType<Props> {
	return memo(View) as unknown as ComponentType<Props>;
}

import { memo } from 'react';
import type { ComponentType } from 'react';

/** A wrapper of views that names each produced view after itself and the view inside. */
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

/** A wrapper that gives its view the props which the hook `useProvided` returns. */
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

/** The view, drawn again only when one of its props has changed. */
export function pure<Props extends object>(View: ComponentType<Props>): ComponentType<Props> {
	return memo(View) as unknown as ComponentType<Props>;
}

import { isValidElement } from 'react';
import type { ComponentType, ReactNode, Ref } from 'react';

/** The names under which a view reads the context, by the view. */
const namespaces = new WeakMap<object, readonly string[]>();

/** The names under which a view, or the view of an element, is connected. */
export function getConnectNamespace(view: unknown): readonly string[] {
	const type = isValidElement(view) ? view.type : view;
	return (typeof type === 'function' && namespaces.get(type)) || [];
}

export const hasConnectNamespace = (view: unknown, names: string | readonly string[]): boolean =>
	getConnectNamespace(view).some((name) => [names].flat().includes(name));

/** Makes a view known under the name by which the context gives it properties. */
export function contextConnectWithoutRef<Props>(
	view: (props: Props) => ReactNode,
	namespace: string,
): ComponentType<Props> {
	const Connected = (props: Props) => view(props);
	Connected.displayName = namespace;
	namespaces.set(Connected, [namespace, ...getConnectNamespace(view)]);
	return Connected;
}

/** Like `contextConnectWithoutRef`, for a view that takes its reference beside its properties. */
export const contextConnect = <Props, Instance>(
	view: (props: Props, ref: Ref<Instance> | undefined) => ReactNode,
	namespace: string,
) =>
	contextConnectWithoutRef<Props & { ref?: Ref<Instance> }>(
		({ ref, ...props }) => view(props as Props, ref),
		namespace,
	);

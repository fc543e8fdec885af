import { isValidElement } from 'react';
import type { ComponentType, ReactNode, Ref } from 'react';

/** The names under which each connected view reads its properties from the context. */
const namespaces = new WeakMap<object, readonly string[]>();

/** Returns the names under which a view, or the view of an element, is connected to the context. */
export function getConnectNamespace(view: unknown): readonly string[] {
	const type = isValidElement(view) ? view.type : view;
	return (typeof type === 'function' && namespaces.get(type)) || [];
}

export const hasConnectNamespace = (view: unknown, names: string | readonly string[]): boolean =>
	getConnectNamespace(view).some((name) => [names].flat().includes(name));

/** Connects a view to the context, which gives it default properties under this name. */
export function contextConnectWithoutRef<Props>(
	view: (props: Props) => ReactNode,
	namespace: string,
): ComponentType<Props> {
	const Connected = (props: Props) => view(props);
	Connected.displayName = namespace;
	namespaces.set(Connected, [namespace, ...getConnectNamespace(view)]);
	return Connected;
}

/** Like `contextConnectWithoutRef`, for a view that takes its ref as a second argument. */
export const contextConnect = <Props, Instance>(
	view: (props: Props, ref: Ref<Instance> | undefined) => ReactNode,
	namespace: string,
) =>
	contextConnectWithoutRef<Props & { ref?: Ref<Instance> }>(
		({ ref, ...props }) => view(props as Props, ref),
		namespace,
	);

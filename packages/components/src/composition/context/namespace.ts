import { memoize } from '@veltrane/compose/plain';

/** The attribute that marks components which read the context. */
const CONNECTED_NAMESPACE = 'data-components-context-connected';
/** The attribute that holds the component's name in the context. */
const COMPONENT_NAMESPACE = 'data-components-context';

export const getConnectedNamespace = () => ({ [CONNECTED_NAMESPACE]: true }) as const;
export const getNamespace = (namespace: string) => ({ [COMPONENT_NAMESPACE]: namespace }) as const;

/** Returns the class of a component, such as "components-dropdown-menu" for "DropdownMenu". */
export const getStyledClassNameFromKey = memoize(
	(key: string) =>
		`components-${key.replace(/([a-z\d])([A-Z])|([A-Z])([A-Z][a-z])/g, '$1$3-$2$4').toLowerCase()}`,
);

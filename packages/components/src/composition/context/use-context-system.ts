import type { ReactNode } from 'react';

import { useCx } from '../../css/rules';
import { warning } from '../warning';
import { useComponentsContext } from './components-context';
import { getConnectedNamespace, getNamespace, getStyledClassNameFromKey } from './namespace';

interface SystemProps {
	className?: string;
	children?: ReactNode;
	renderChildren?: (props: object) => ReactNode;
}

/**
 * Returns the properties for a component of this name. The component's own properties take precedence over
 * the context's defaults, and the context's overrides over both.
 */
export function useContextSystem<Props extends SystemProps>(props: Props, namespace: string) {
	if (!namespace) {
		warning('useContextSystem: Please provide a namespace');
	}
	const cx = useCx();
	const entry = useComponentsContext()[namespace] as { _overrides?: object } | undefined;
	const { _overrides: overrides, ...defaults } = entry ?? {};
	const own: Props = { ...defaults, ...props };
	const children =
		typeof own.renderChildren === 'function' ? own.renderChildren(own) : own.children;
	return {
		...getConnectedNamespace(),
		...getNamespace(namespace),
		...own,
		...overrides,
		...(children !== undefined && { children }),
		className: cx(getStyledClassNameFromKey(namespace), props.className),
	};
}

import type { ReactNode } from 'react';

import { warning } from '../composition/warning';

/** Passes its properties to a function that renders the item. */
export function ToolbarItem<Props extends object>({
	children,
	...props
}: Props & { children: ReactNode | ((props: Props) => ReactNode) }): ReactNode {
	if (typeof children !== 'function') {
		warning(
			'`ToolbarItem` is a generic headless component that accepts only function children props',
		);
		return null;
	}
	return children(props as unknown as Props);
}

import type { ComponentType, ReactNode } from 'react';

/**
 * Returns a view that gets its implementation from `getView` when it is rendered. A phone runs an imported
 * module only when its export is first read, so views that no post shows cost nothing.
 */
export const lazyView = <Props extends object>(
	getView: () => ComponentType<Props>,
): ComponentType<Props> =>
	function LazyView(props: Props): ReactNode {
		const View = getView();
		return <View {...props} />;
	};

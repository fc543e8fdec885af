import type { ComponentType, ReactNode } from 'react';

/**
 * A view that is asked for when it is drawn. A phone runs an imported
 * module only when its export is first read, so that views that no post shows cost nothing.
 */
export const lazyView = <Props extends object>(
	getView: () => ComponentType<Props>,
): ComponentType<Props> =>
	function LazyView(props: Props): ReactNode {
		const View = getView();
		return <View {...props} />;
	};

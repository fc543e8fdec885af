import { createHigherOrderComponent } from '@veltrane/compose';
import type { ComponentType } from 'react';

import { useConstrainedTabbing } from './browser-focus';

/** Keeps the Tab key inside the view. Used by panels of the browser edition. */
export const withConstrainedTabbing = <Props extends object>(
	View: ComponentType<Props>,
): ComponentType<Props> =>
	createHigherOrderComponent<Props, Props>(
		(Inner) =>
			function ConstrainedTabbing(props) {
				return (
					<div ref={useConstrainedTabbing()} tabIndex={-1}>
						<Inner {...props} />
					</div>
				);
			},
		'withConstrainedTabbing',
	)(View);

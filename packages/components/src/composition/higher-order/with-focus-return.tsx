import { createHigherOrderComponent } from '@veltrane/compose';
import { deprecated } from '@veltrane/deprecated';
import type { ComponentType, ReactNode } from 'react';

import { useFocusReturn } from './browser-focus';

interface FocusReturnOptions {
	/** Called instead of giving the focus back, when the view is unmounted while it has the focus. */
	onFocusReturn?: () => void;
}

const createWrapper =
	({ onFocusReturn }: FocusReturnOptions = {}) =>
	<Props extends object>(View: ComponentType<Props>): ComponentType<Props> =>
		createHigherOrderComponent<Props, Props>(
			(Inner) =>
				function FocusReturn(props) {
					return (
						<div ref={useFocusReturn(onFocusReturn)}>
							<Inner {...props} />
						</div>
					);
				},
			'withFocusReturn',
		)(View);

/**
 * Gives the focus back to the element that had it before, when the view is unmounted. Used by panels of the
 * browser edition. Takes the view, or options and then the view.
 */
export function withFocusReturn<Props extends object>(
	View: ComponentType<Props>,
): ComponentType<Props>;
export function withFocusReturn(options?: FocusReturnOptions): ReturnType<typeof createWrapper>;
export function withFocusReturn<Props extends object>(
	viewOrOptions?: ComponentType<Props> | FocusReturnOptions,
) {
	return typeof viewOrOptions === 'function'
		? createWrapper()(viewOrOptions)
		: createWrapper(viewOrOptions);
}

/** Renders its children. Views that give the focus back used to need this provider around them. @public */
export function Provider({ children }: { children?: ReactNode }) {
	deprecated('vt.components.FocusReturnProvider component', {
		since: '5.7',
		hint: 'This provider is not used anymore. You can just remove it from your codebase',
	});
	return children;
}

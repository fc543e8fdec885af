import { createHigherOrderComponent } from '@veltrane/compose';
import { useRef } from 'react';
import type { ComponentType, Ref } from 'react';
import { View } from 'react-native';

import { useFocusOutside } from './focus-outside';

interface Instance {
	handleFocusOutside?: () => void;
}

/** Calls the `handleFocusOutside` of the view's instance when the focus leaves the view. */
export function withFocusOutside<Props extends object>(
	Inner: ComponentType<Props>,
): ComponentType<Props> {
	return createHigherOrderComponent<Props & { ref?: Ref<Instance> }, Props>(
		(Wrapped) =>
			function FocusOutside(props) {
				const instance = useRef<Instance>(null);
				const events = useFocusOutside(() => instance.current?.handleFocusOutside?.());
				return (
					<View {...events}>
						<Wrapped {...props} ref={instance} />
					</View>
				);
			},
		'withFocusOutside',
	)(Inner);
}

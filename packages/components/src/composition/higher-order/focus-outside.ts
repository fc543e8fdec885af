import { useEvent } from '@veltrane/compose';
import { useEffect, useMemo, useRef } from 'react';
import type { ViewProps } from 'react-native';

/** Returns the event handlers with which a view notices that the focus has left it and everything inside it. */
export function useFocusOutside(onFocusOutside: () => void): Pick<ViewProps, 'onBlur' | 'onFocus'> {
	const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
	const tell = useEvent(onFocusOutside);
	useEffect(() => () => clearTimeout(timer.current), []);
	return useMemo(
		() => ({
			// Waits for a possible `onFocus`, because the focus may only have moved to another view inside.
			onBlur() {
				clearTimeout(timer.current);
				timer.current = setTimeout(tell, 0);
			},
			onFocus: () => clearTimeout(timer.current),
		}),
		[tell],
	);
}

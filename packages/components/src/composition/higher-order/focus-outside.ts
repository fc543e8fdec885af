import { useEvent } from '@veltrane/compose';
import { useEffect, useMemo, useRef } from 'react';
import type { BlurEvent, ViewProps } from 'react-native';

/** The properties of a view by which it notices that the focus has left it and all that it holds. */
export function useFocusOutside(
	onFocusOutside: (event: BlurEvent) => void,
): Pick<ViewProps, 'onBlur' | 'onFocus'> {
	const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
	const tell = useEvent(onFocusOutside);
	useEffect(() => () => clearTimeout(timer.current), []);
	return useMemo(
		() => ({
			// The focus may only move on to another view inside, which then says so.
			onBlur(event) {
				clearTimeout(timer.current);
				timer.current = setTimeout(() => tell(event), 0);
			},
			onFocus: () => clearTimeout(timer.current),
		}),
		[tell],
	);
}

import { tagOf } from '@veltrane/host/marquet';
import { useEffect, useRef, useState } from 'react';
import type { View, ViewProps } from 'react-native';

let enter: (() => ViewProps) | undefined;

/**
 * Moves the focus of a hardware keyboard to the toolbar. On Android, the Tab key would reach the toolbar only
 * after all texts of the post, and select each of them on the way. The returned props are for the view to
 * which Shift+Tab leads back from the toolbar.
 */
export const enterTools = (): ViewProps | undefined => enter?.();

/** Returns the props that the toolbar's view needs for `enterTools`. */
export function useEnteredTools() {
	const ref = useRef<View>(null);
	const [isEntered, setIsEntered] = useState(false);
	useEffect(() => {
		enter = () => {
			setIsEntered(true);
			// A view that names the toolbar as its next one is the toolbar's previous one. React Native's
			// types lack this prop.
			return { nextFocusForward: tagOf(ref.current) ?? undefined } as ViewProps;
		};
		return () => {
			enter = undefined;
		};
	}, []);
	// This prop is the only way to focus a plain view. The view takes the focus once, whenever the prop
	// becomes true.
	return { ref, hasTVPreferredFocus: isEntered, onBlur: () => setIsEntered(false) };
}

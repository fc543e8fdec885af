import { tagOf } from '@veltrane/host/marquet';
import { useEffect, useRef, useState } from 'react';
import type { View, ViewProps } from 'react-native';

let enter: (() => ViewProps) | undefined;

/**
 * Gives the focus of a keyboard to the toolbar. On Android the Tab key finds that only behind the whole post, and
 * selects each text on its way; Shift and Tab lead back from there to the view that is given the returned properties.
 */
export const enterTools = (): ViewProps | undefined => enter?.();

/** What the toolbar's view needs for that. */
export function useEnteredTools() {
	const ref = useRef<View>(null);
	const [isEntered, setIsEntered] = useState(false);
	useEffect(() => {
		enter = () => {
			setIsEntered(true);
			// Whoever names a view as the next comes before it. React Native's types leave this out.
			return { nextFocusForward: tagOf(ref.current) ?? undefined } as ViewProps;
		};
		return () => {
			enter = undefined;
		};
	}, []);
	// Plain views take the focus by no other way. It is taken once, each time that this comes.
	return { ref, hasTVPreferredFocus: isEntered, onBlur: () => setIsEntered(false) };
}

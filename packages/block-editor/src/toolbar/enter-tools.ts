import { useEffect, useState } from 'react';
import type { ViewProps } from 'react-native';

let enter: (() => void) | undefined;

/**
 * Gives the focus of a keyboard to the toolbar. On Android the Tab key finds that only behind the whole post, and
 * selects each text on its way.
 */
export const enterTools = (): void => enter?.();

/** What the toolbar's view needs for that. */
export function useEnteredTools(): ViewProps {
	const [isEntered, setIsEntered] = useState(false);
	useEffect(() => {
		enter = () => setIsEntered(true);
		return () => {
			enter = undefined;
		};
	}, []);
	// Plain views take the focus by no other way. It is taken once, each time that this comes.
	return { hasTVPreferredFocus: isEntered, onBlur: () => setIsEntered(false) };
}

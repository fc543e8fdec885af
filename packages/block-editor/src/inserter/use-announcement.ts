import { speak } from '@veltrane/a11y';
import { useEffect, useRef } from 'react';
import { AccessibilityInfo, Platform } from 'react-native';

/** A function that tells a screen reader, if one is on, what has happened. */
export function useAnnouncement(): (message: string) => void {
	const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
	useEffect(() => () => clearTimeout(timer.current), []);
	return (message) =>
		void AccessibilityInfo.isScreenReaderEnabled().then((isOn) => {
			if (isOn) {
				clearTimeout(timer.current);
				// iOS first reads out what has come into view, and would cut the message short.
				timer.current = setTimeout(() => speak(message), Platform.OS === 'ios' ? 1000 : 0);
			}
		});
}

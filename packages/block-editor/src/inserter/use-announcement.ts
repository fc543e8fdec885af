import { speak } from '@veltrane/a11y';
import { useEffect, useRef } from 'react';
import { AccessibilityInfo, Platform } from 'react-native';

/** Returns a function that has the screen reader speak a message, if one is on. */
export function useAnnouncement(): (message: string) => void {
	const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
	useEffect(() => () => clearTimeout(timer.current), []);
	return (message) =>
		void AccessibilityInfo.isScreenReaderEnabled().then((isOn) => {
			if (isOn) {
				clearTimeout(timer.current);
				// On iOS, the message waits for a second, as the screen reader first reads out newly shown
				// content and would interrupt the message.
				timer.current = setTimeout(() => speak(message), Platform.OS === 'ios' ? 1000 : 0);
			}
		});
}

import { useDebounce } from '@veltrane/compose';
import { AccessibilityInfo, Platform } from 'react-native';

/** Has the screen reader say the last of several texts that follow each other quickly. Android does so itself. */
export function useAnnouncement(): (text: string) => void {
	return useDebounce((text: string) => {
		if (Platform.OS === 'ios') {
			AccessibilityInfo.announceForAccessibility(text);
		}
	}, 300);
}

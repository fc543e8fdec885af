import { useDebounce } from '@veltrane/compose';
import { AccessibilityInfo, Platform } from 'react-native';

/**
 * Returns a function that makes the screen reader say a text. Of several texts in quick succession, only the
 * last one is said. Android announces changed values by itself.
 */
export function useAnnouncement(): (text: string) => void {
	return useDebounce((text: string) => {
		if (Platform.OS === 'ios') {
			AccessibilityInfo.announceForAccessibility(text);
		}
	}, 300);
}

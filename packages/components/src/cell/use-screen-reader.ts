import { createFollowedValue } from '@veltrane/compose';
import { AccessibilityInfo } from 'react-native';

/** Whether a screen reader is on. */
export const useScreenReader = createFollowedValue(false, (set) => {
	AccessibilityInfo.addEventListener('screenReaderChanged', set);
	void AccessibilityInfo.isScreenReaderEnabled().then(set);
});

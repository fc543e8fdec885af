import { AccessibilityInfo } from 'react-native';

import { createFollowedValue } from './followed-value';

/** Returns whether a screen reader is on. */
export const useScreenReaderState = createFollowedValue(false, (set) => {
	AccessibilityInfo.addEventListener('screenReaderChanged', set);
	AccessibilityInfo.isScreenReaderEnabled().then(set, () => {});
});

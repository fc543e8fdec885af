import { AccessibilityInfo } from 'react-native';

import { createFollowedValue } from './followed-value';

/** Returns whether the user has asked for less motion. */
export const useReducedMotion = createFollowedValue(false, (set) => {
	AccessibilityInfo.addEventListener('reduceMotionChanged', set);
	AccessibilityInfo.isReduceMotionEnabled().then(set, () => {});
});

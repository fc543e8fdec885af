import { AccessibilityInfo } from 'react-native';

import { createFollowedValue } from './followed-value';

/** Whether the user asks for less motion. */
export const useReducedMotion = createFollowedValue(false, (set) => {
	AccessibilityInfo.addEventListener('reduceMotionChanged', set);
	AccessibilityInfo.isReduceMotionEnabled().then(set, () => {});
});

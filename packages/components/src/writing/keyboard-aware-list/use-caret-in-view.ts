import { useState } from 'react';
import type { BlurEvent, FocusEvent, GestureResponderEvent } from 'react-native';

import { createCaretFollower } from './caret-follower';
import type { List, NativeView } from './caret-follower';

/**
 * Keeps the caret visible in the fields of a scrolling view. The returned `container` has the properties for
 * a view around the scrolling one, and `scrollView` those for the scrolling view itself. Only the functions
 * in the first `list` are used.
 */
export function useCaretInView(list: List) {
	const [answer] = useState(() => {
		const follower = createCaretFollower(list);
		return {
			scrollToView: follower.scrollToView,
			scrollToPart: follower.scrollToPart,
			container: {
				onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
					follower.onTouch(nativeEvent.pageY);
					return false;
				},
				onFocus: ({ target }: FocusEvent) => follower.onFocus(target as unknown as NativeView),
				onBlur: ({ target }: BlurEvent) => follower.onBlur(target as unknown as NativeView),
			},
			scrollView: {
				onScrollBeginDrag: follower.onDrag,
				onLayout: follower.onListLayout,
				onContentSizeChange: follower.onContentLayout,
			},
		};
	});
	return answer;
}

import { useEvent } from '@veltrane/compose';
import { useContext, useEffect, useRef, useState } from 'react';
import { Dimensions } from 'react-native';
import type { View } from 'react-native';

import { ViewportContext } from './viewport';

/**
 * The distances at which a view begins and ceases to count as near, in screen heights. They differ, so that a
 * view at the edge doesn't flicker.
 */
const REACH = { coming: 1, going: 2 };

/**
 * Returns whether a view is on the screen or may soon be, and the properties that this view needs. Outside a
 * `KeyboardAwareList`, the view always counts as near.
 */
export function useIsNearScreen() {
	const follow = useContext(ViewportContext)?.follow;
	const ref = useRef<View>(null);
	const [isNear, setIsNear] = useState(!follow);
	const measure = useEvent(() =>
		ref.current?.measureInWindow((_x, top, _width, height) => {
			const screen = Dimensions.get('window').height;
			const distance = Math.max(top - screen, -(top + height)) / screen;
			setIsNear((wasNear) => distance <= (wasNear ? REACH.going : REACH.coming));
		}),
	);
	useEffect(() => follow?.(measure), [follow, measure]);
	return [isNear, { ref, onLayout: follow ? measure : undefined }] as const;
}

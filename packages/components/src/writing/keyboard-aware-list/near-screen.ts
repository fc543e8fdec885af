import { useEvent } from '@veltrane/compose';
import { useContext, useEffect, useRef, useState } from 'react';
import { Dimensions } from 'react-native';
import type { View } from 'react-native';

import { ViewportContext } from './viewport';

/** In screens. A view stays near for longer than it takes to get near, so that it doesn't flicker at the edge. */
const REACH = { coming: 1, going: 2 };

/** Whether the view that gets the properties is on the screen or soon may be; always, outside a list. */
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

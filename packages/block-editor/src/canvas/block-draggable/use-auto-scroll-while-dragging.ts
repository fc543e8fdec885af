import { useEffect } from 'react';
import type { View } from 'react-native';
import {
	type SharedValue,
	scrollTo,
	useAnimatedRef,
	useFrameCallback,
	useSharedValue,
} from 'react-native-reanimated';
import { useBlockListContext } from '../block-list/block-list-context';
import { getScrollSpeed } from './scroll-speed';

interface Finger {
	/** The finger's vertical position in the visible part of the list. */
	y: SharedValue<number>;
	/** The scroll offset of the list. */
	offset: SharedValue<number>;
}

/** Scrolls the list while the finger is near one of its edges, between `start` and `stop`. */
export function useAutoScrollWhileDragging({ y, offset }: Finger) {
	const view = useBlockListContext().scrollRef?.scrollViewRef;
	const list = useAnimatedRef<View>();
	const startY = useSharedValue(0);
	const size = useSharedValue({ visible: 0, content: 0 });
	useEffect(() => void list(view ?? null), [list, view]);

	const frames = useFrameCallback(({ timeSincePreviousFrame }) => {
		const { visible, content } = size.value;
		const speed = getScrollSpeed(y.value, startY.value, visible);
		const wanted = offset.value + (speed * (timeSincePreviousFrame ?? 0)) / 1000;
		const next = Math.min(Math.max(0, wanted), content - visible);
		if (speed !== 0 && next !== offset.value) {
			offset.value = next;
			scrollTo(list, 0, next, false);
		}
	}, false);

	return {
		start() {
			startY.value = y.value;
			frames.setActive(true);
		},
		/**
		 * Has to be called repeatedly, as the list's height changes when rows are rendered and when the
		 * keyboard closes.
		 */
		measure() {
			if (view) {
				// React Native's views have these properties of DOM elements too, which its types lack.
				const { clientHeight, scrollHeight } = view as unknown as Element;
				size.value = { visible: clientHeight, content: scrollHeight };
			}
		},
		stop: () => frames.setActive(false),
	};
}

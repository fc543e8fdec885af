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
	/** Its height over the visible part of the list. */
	y: SharedValue<number>;
	/** How far the list has been scrolled. */
	offset: SharedValue<number>;
}

/** Scrolls the list, once started, while the finger is near one of its edges. */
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
		/** To be called now and then: the list grows as its rows are drawn, and when the keyboard goes. */
		measure() {
			if (view) {
				// Phones tell of their views what browsers tell of elements.
				const { clientHeight, scrollHeight } = view as unknown as Element;
				size.value = { visible: clientHeight, content: scrollHeight };
			}
		},
		stop: () => frames.setActive(false),
	};
}

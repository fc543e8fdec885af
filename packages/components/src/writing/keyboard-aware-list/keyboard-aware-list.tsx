import { useEvent } from '@veltrane/compose';
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import type { ReactNode, Ref, RefObject } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import type { FlatListProps, ListRenderItemInfo, View } from 'react-native';
import Animated, { useAnimatedScrollHandler, useSharedValue } from 'react-native-reanimated';
import type { ScrollEvent } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import type { NativeView } from './caret-follower';
import { KeyboardAvoidingView } from './keyboard-avoiding-view';
import { createMoves, MovesContext, SCROLL_STEP } from './near-screen';
import { useCaretInView } from './use-caret-in-view';

/** What the owner of a list can ask it to do. */
export interface KeyboardAwareListHandle {
	/** The native view that scrolls, while there is one. */
	readonly scrollViewRef: View | undefined;
	/** Scrolls until the view can be seen. */
	scrollToElement(element: RefObject<View | null>): void;
	/** A place to note the block that was last scrolled to. */
	readonly lastScrollTo: { current: { clientId?: string } };
}

type ListProps<Item> = Omit<FlatListProps<Item>, 'onScroll' | 'renderItem'> & {
	renderItem: (row: ListRenderItemInfo<Item>) => ReactNode;
};

export type KeyboardAwareListProps<Item> = ListProps<Item> & {
	ref?: Ref<KeyboardAwareListHandle>;
	/** The height of what lies over the list's bottom: the caret stays above it. */
	extraScrollHeight?: number;
	/** The height of what lies over its top: the caret stays below that. */
	coveredTop?: number;
	/** While this answers true the list doesn't scroll by itself. */
	shouldPreventAutomaticScroll?: () => boolean;
	/** Runs on the UI thread: a worklet. */
	onScroll?: (event: ScrollEvent) => void;
};

/** A longer list draws fewer rows at once and keeps fewer of those that can't be seen. */
const LONG = 30;
const LONG_LIST_PROPS = { maxToRenderPerBatch: 15, windowSize: 17 };

type AnimatedListProps<Item> = ListProps<Item> & {
	ref: Ref<FlatList>;
	onScroll: ReturnType<typeof useAnimatedScrollHandler>;
};

// The library's own animated list takes no view of ours for its cells.
const AnimatedFlatList = Animated.createAnimatedComponent(FlatList) as unknown as <Item>(
	props: AnimatedListProps<Item>,
) => ReactNode;

/** A scrolling list that keeps the caret in view while its fields are typed into. */
export function KeyboardAwareList<Item>({
	ref,
	onScroll,
	extraScrollHeight = 0,
	coveredTop = 0,
	shouldPreventAutomaticScroll,
	...props
}: KeyboardAwareListProps<Item>) {
	const { data, scrollEnabled = true, contentContainerStyle } = props;
	const list = useRef<FlatList>(null);
	const getCoveredHeight = useEvent(() => extraScrollHeight);
	const getCoveredTop = useEvent(() => coveredTop);
	const canFollow = useEvent(() => scrollEnabled && !shouldPreventAutomaticScroll?.());

	const { scrollToView, container, scrollView } = useCaretInView({
		getView: () => list.current?.getNativeScrollRef() as unknown as NativeView | undefined,
		scrollTo: (offset) => list.current?.scrollToOffset({ offset }),
		canFollow,
		getCoveredHeight,
		getCoveredTop,
	});
	// What comes to lie over the list leaves it less room, as a keyboard does.
	useEffect(() => scrollView.onLayout(), [coveredTop, extraScrollHeight, scrollView]);

	useImperativeHandle(
		ref,
		() => ({
			get scrollViewRef() {
				return (list.current?.getNativeScrollRef() as View | null) ?? undefined;
			},
			scrollToElement({ current }) {
				if (current) {
					scrollToView(current as unknown as NativeView);
				}
			},
			lastScrollTo: { current: {} },
		}),
		[scrollToView],
	);

	const [{ follow, report }] = useState(createMoves);
	const reportedOffset = useSharedValue(0);
	const scrollHandler = useAnimatedScrollHandler((event) => {
		onScroll?.(event);
		if (Math.abs(event.contentOffset.y - reportedOffset.value) >= SCROLL_STEP) {
			reportedOffset.value = event.contentOffset.y;
			scheduleOnRN(report);
		}
	});

	return (
		<KeyboardAvoidingView style={styles.container} {...container}>
			<MovesContext value={follow}>
				<AnimatedFlatList
					ref={list}
					onScroll={scrollHandler}
					{...scrollView}
					onContentSizeChange={() => {
						scrollView.onContentSizeChange();
						report();
					}}
					removeClippedSubviews={false}
					{...(data && data.length > LONG && LONG_LIST_PROPS)}
					{...props}
					// So that the end of the content can be scrolled out from under what covers it.
					contentContainerStyle={[{ paddingBottom: extraScrollHeight }, contentContainerStyle]}
				/>
			</MovesContext>
		</KeyboardAvoidingView>
	);
}

const styles = StyleSheet.create({ container: { flex: 1 } });

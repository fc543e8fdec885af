import { useEvent } from '@veltrane/compose';
import { useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import type { ComponentRef, Ref, RefObject } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import type { LayoutRectangle, ScrollViewProps } from 'react-native';
import Animated, {
	useAnimatedReaction,
	useAnimatedScrollHandler,
	useSharedValue,
} from 'react-native-reanimated';
import type { ScrollEvent } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { usePageCover } from '../../sheet/page-cover';
import { spacing } from '../../style';
import type { CaretInText } from './caret';
import type { NativeView } from './caret-follower';
import { KeyboardAvoidingView } from './keyboard-avoiding-view';
import { RoomBelow } from './room-below';
import { useCaretInView } from './use-caret-in-view';
import { useSubject } from './use-subject';
import { createViewport, SCROLL_STEP, ViewportContext } from './viewport';
import type { Lift } from './viewport';

/** What the owner of a list can ask it to do. */
export interface KeyboardAwareListHandle {
	/** The native view that scrolls, while there is one. */
	readonly scrollViewRef: View | undefined;
	/** Scrolls until the view can be seen. */
	scrollToElement(element: RefObject<View | null>): void;
	/** Scrolls until a part of the content can be seen. */
	scrollToSection(top: number, height: number): void;
	/** Goes to the view if it is far from the screen, or else to the caret in it, and stays there until all is laid out. */
	jumpToElement(element: RefObject<View | null>): void;
	/** A place to note the block that was last scrolled to. */
	readonly lastScrollTo: { current: { clientId?: string } };
}

export interface KeyboardAwareListProps extends Omit<ScrollViewProps, 'onScroll'> {
	ref?: Ref<KeyboardAwareListHandle>;
	/** The height of what lies over the list's bottom: the caret stays above it. */
	extraScrollHeight?: number;
	/** The height of what lies over its top: the caret stays below that. */
	coveredTop?: number;
	/** While this answers true the list doesn't scroll by itself. */
	shouldPreventAutomaticScroll?: () => boolean;
	/** Tells where the caret of the focused field is, if the owner knows its text. */
	getCaret?: () => CaretInText | undefined;
	/** Runs on the UI thread: a worklet. */
	onScroll?: (event: ScrollEvent) => void;
}

const getScreenHeight = () => Dimensions.get('window').height;

/**
 * A scrolling list that keeps the caret in view while its fields are typed into. Its rows stand in
 * `NearRows`, which may hold further ones.
 */
export function KeyboardAwareList({
	ref,
	onScroll,
	extraScrollHeight = 0,
	coveredTop = 0,
	shouldPreventAutomaticScroll,
	getCaret,
	children,
	...props
}: KeyboardAwareListProps) {
	const { scrollEnabled = true, contentContainerStyle } = props;
	const tellRoomBelow = useRef<(frame: LayoutRectangle) => void>(null);
	const list = useRef<ComponentRef<typeof Animated.ScrollView>>(null);
	const getView = useEvent(
		() => (list.current?.getNativeScrollRef() ?? undefined) as NativeView | undefined,
	);
	const scrollTo = useEvent((y: number, animated: boolean) =>
		list.current?.scrollTo({ y, animated }),
	);
	const [lift, drawLift] = useState<Lift>({ height: 0 });
	const onSettled = useEvent(() => scrollView.onContentSizeChange());
	const [viewport] = useState(() => createViewport({ getView, scrollTo, drawLift, onSettled }));
	useLayoutEffect(() => viewport.onLifted(lift), [viewport, lift]);
	useEffect(() => {
		// A browser would hold the place as well, and by the room of rows that aren't drawn.
		(getView() as Partial<ElementCSSInlineStyle>).style?.setProperty('overflow-anchor', 'none');
		return viewport.stop;
	}, [getView, viewport]);

	const sheet = usePageCover();
	const sheetTop = sheet?.isOpen ? sheet.top : Infinity;
	const { scrollToView, scrollToPart, container, scrollView } = useCaretInView({
		getView,
		scrollTo: viewport.scrollTo,
		getOffset: viewport.getOffset,
		getCaret: useEvent(() => getCaret?.()),
		isWanted: viewport.isGoalAround,
		canFollow: useEvent(() => scrollEnabled && !shouldPreventAutomaticScroll?.()),
		getCoveredHeight: useEvent(() =>
			sheet?.isOpen
				? Math.max(
						extraScrollHeight,
						getView()!.getBoundingClientRect().bottom - sheet.top + spacing.small,
					)
				: extraScrollHeight,
		),
		getCoveredTop: useEvent(() => coveredTop),
	});
	// What comes to lie over the list leaves it less room, as a keyboard does.
	useEffect(() => scrollView.onLayout(), [coveredTop, extraScrollHeight, scrollView]);

	const noteSubject = useSubject(sheetTop, { getView, viewport, scrollToView });

	useImperativeHandle(
		ref,
		() => ({
			get scrollViewRef() {
				return getView() as View | undefined;
			},
			scrollToElement({ current }) {
				const view = current as NativeView | null;
				if (view && !viewport.jumpTo(view)) scrollToView(view);
			},
			scrollToSection: (top, height) => scrollToPart({ top, height }),
			jumpToElement({ current }) {
				if (!current) return;
				const view = current as unknown as NativeView;
				viewport.jumpTo(view);
				noteSubject(view);
				// The caret may be elsewhere in the row than before, and nothing is laid out anew for that.
				scrollView.onContentSizeChange();
			},
			lastScrollTo: { current: {} },
		}),
		[getView, noteSubject, scrollToView, scrollToPart, scrollView, viewport],
	);

	const report = viewport.onScroll;
	const steps = useSharedValue(0);
	const scrollHandler = useAnimatedScrollHandler((event) => {
		onScroll?.(event);
		steps.value = Math.round(event.contentOffset.y / SCROLL_STEP);
	});
	// Without any reaction or animated style, each scroll event would wait for one in every later frame.
	useAnimatedReaction(
		() => steps.value,
		(_step, last) => {
			if (last !== null) scheduleOnRN(report);
		},
	);

	return (
		<KeyboardAvoidingView style={styles.container} {...container} onTouchStart={viewport.onTouch}>
			<ViewportContext value={viewport}>
				<Animated.ScrollView
					ref={list}
					onScroll={scrollHandler}
					onScrollBeginDrag={() => {
						viewport.onTouch();
						scrollView.onScrollBeginDrag();
					}}
					onMomentumScrollBegin={viewport.onGlideStart}
					onMomentumScrollEnd={viewport.onGlideEnd}
					onLayout={({ nativeEvent }) => {
						tellRoomBelow.current?.(nativeEvent.layout);
						viewport.onListLayout();
						scrollView.onLayout();
					}}
					onContentSizeChange={() => {
						viewport.onContentLayout();
						scrollView.onContentSizeChange();
					}}
					removeClippedSubviews={false}
					{...props}
					contentContainerStyle={[
						sheet && { paddingBottom: getScreenHeight() - sheet.top },
						contentContainerStyle,
					]}
				>
					{lift.height !== 0 && <View style={{ marginTop: -lift.height }} />}
					{children}
					<RoomBelow ref={tellRoomBelow} covered={extraScrollHeight} />
				</Animated.ScrollView>
			</ViewportContext>
		</KeyboardAvoidingView>
	);
}

const styles = StyleSheet.create({ container: { flex: 1 } });

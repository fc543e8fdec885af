import { useEvent } from '@veltrane/compose';
import { forgetMove } from '@veltrane/host/marquet';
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

/** The functions that a list offers through its `ref`. */
export interface KeyboardAwareListHandle {
	/** The native view that scrolls, if it is mounted. */
	readonly scrollViewRef: View | undefined;
	/** Scrolls until the view is visible. */
	scrollToElement(element: RefObject<View | null>): void;
	/** Scrolls until a part of the content is visible. */
	scrollToSection(top: number, height: number): void;
	/**
	 * Jumps to the view if it is far from the screen, and otherwise scrolls to the caret in it. The list then
	 * stays there until the layout of all rows is complete.
	 */
	jumpToElement(element: RefObject<View | null>): void;
	/** Lets the caller store the id of the block to which the list last scrolled. */
	readonly lastScrollTo: { current: { clientId?: string } };
}

export interface KeyboardAwareListProps extends Omit<ScrollViewProps, 'onScroll'> {
	ref?: Ref<KeyboardAwareListHandle>;
	/** The height of the views that cover the bottom of the list. The caret stays above them. */
	extraScrollHeight?: number;
	/** The height of the views that cover the top of the list. The caret stays below them. */
	coveredTop?: number;
	/** While this function returns true, the list doesn't scroll by itself. */
	shouldPreventAutomaticScroll?: () => boolean;
	/** Returns the caret's position in the focused field, if the caller knows the field's text. */
	getCaret?: () => CaretInText | undefined;
	/** Must be a worklet, because it runs on the UI thread. */
	onScroll?: (event: ScrollEvent) => void;
}

const getScreenHeight = () => Dimensions.get('window').height;

/**
 * A scrolling list that keeps the caret visible while the user types into its fields. Its rows are in
 * `NearRows`, which can be nested.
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
		// Turns off the browser's own scroll anchoring. The list keeps its rows in place itself, and the
		// browser would also hold on to the empty space that replaces unmounted rows.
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
	// Views that cover the list leave it less room, like a keyboard, so the list checks the caret's position.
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
				// The caret may have moved within the row, which doesn't cause a layout event.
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
	// There must be at least one reaction or animated style. Without any, each scroll event would leave some
	// work for all later frames.
	useAnimatedReaction(
		() => steps.value,
		(_step, last) => {
			if (last !== null) scheduleOnRN(report);
		},
	);

	return (
		<KeyboardAvoidingView
			style={styles.container}
			{...container}
			onFocus={(event) => {
				container.onFocus(event);
				viewport.onFocus(event.target as unknown as NativeView);
			}}
			onBlur={(event) => {
				container.onBlur(event);
				viewport.onBlur(event.target as unknown as NativeView);
			}}
			onTouchStart={() => {
				forgetMove();
				viewport.onTouch();
			}}
		>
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

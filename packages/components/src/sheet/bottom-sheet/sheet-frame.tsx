import { useReducedMotion } from '@veltrane/compose';
import { afterMoments } from '@veltrane/host/marquet';
import { useEffect, useRef, useState } from 'react';
import type { ReactNode } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import type { ModalProps, StyleProp, ViewStyle } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, {
	cancelAnimation,
	Easing,
	useAnimatedStyle,
	useSharedValue,
	withTiming,
} from 'react-native-reanimated';
import { SafeAreaListener } from 'react-native-safe-area-context';
import type { Metrics } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';

import { DragToClose } from './drag-to-close';
import { MAX_WIDTH } from './sheet-size';
import { SheetWindow, useIsModal } from './sheet-window';

interface SheetFrameProps {
	isVisible: boolean;
	label?: string;
	header: ReactNode;
	children: ReactNode;
	/**
	 * Whether the sheet can also be dragged down by its content, and not only by its header. This works on
	 * iOS only.
	 */
	isContentDraggable: boolean;
	isHeaderDraggable: boolean;
	/** The minimal height of the sheet. A change of this height is animated. */
	minHeight: number;
	style?: StyleProp<ViewStyle>;
	/** The style of the view around the sheet. */
	containerStyle?: StyleProp<ViewStyle>;
	/** Called when the user wants to close the sheet. */
	onClose: () => void;
	/** Called when the sheet has disappeared from the screen. */
	onGone: () => void;
	onAreaChange: (area: Metrics) => void;
	onHeightChange?: (height: number) => void;
	modalProps: ModalProps;
}

const ENTER = { duration: 400, easing: Easing.out(Easing.cubic) };
/**
 * The sheet takes 400 milliseconds to leave. A second tap may follow the one that closed the sheet, and must
 * not reach the page.
 */
const LEAVE = { duration: 400, easing: Easing.out(Easing.quad) };

const ALL_ORIENTATIONS: ModalProps['supportedOrientations'] = [
	'portrait',
	'portrait-upside-down',
	'landscape',
	'landscape-left',
	'landscape-right',
];

/** The window of a sheet, which rises over the screen, follows the finger and sinks again. */
export function SheetFrame({
	isVisible,
	label,
	header,
	children,
	isContentDraggable,
	isHeaderDraggable,
	minHeight,
	style,
	containerStyle,
	onClose,
	onGone,
	onAreaChange,
	onHeightChange,
	modalProps,
}: SheetFrameProps) {
	const [isLaidOut, setIsLaidOut] = useState(false);
	const [attempt, setAttempt] = useState(1);
	const isShown = useRef(Platform.OS !== 'ios');
	useEffect(() => {
		if (isShown.current) return;
		// iOS shows a window at once or never: it ignores one that opens while a screen of the host is still
		// closing, and all later sheets would wait for this one. So another window is opened.
		afterMoments(10, () => {
			if (!isShown.current) setAttempt(attempt + 1);
		});
	}, [attempt]);
	/** The position at which the sheet has come to rest, or undefined while it moves. */
	const [rest, setRest] = useState<'up' | 'down'>();
	const risen = useSharedValue(0);
	const dragged = useSharedValue(0);

	useEffect(() => {
		if (!isVisible) {
			// The sheet sinks from the position at which the finger has left it.
			cancelAnimation(dragged);
			risen.value = withTiming(0, LEAVE, (isFinished) => {
				if (isFinished) {
					scheduleOnRN(setRest, 'down');
				}
			});
		} else if (isLaidOut) {
			risen.value = withTiming(1, ENTER, (isFinished) => {
				if (isFinished) {
					scheduleOnRN(setRest, 'up');
				}
			});
			dragged.value = withTiming(0, ENTER);
		}
	}, [dragged, isLaidOut, isVisible, risen]);

	if (rest === (isVisible ? 'down' : 'up')) {
		setRest(undefined);
	}
	const isModalGone = rest === 'down';
	useEffect(() => {
		// iOS needs some time to remove the window, and calls `onDismiss` afterwards. For a window that it has
		// ignored, it calls nothing.
		if (isModalGone && (Platform.OS !== 'ios' || !isShown.current)) {
			onGone();
		}
	}, [isModalGone, onGone]);

	// The sheet ignores taps while it moves: the second of two quick taps isn't meant for a view that passes
	// under the finger.
	const takesTaps = rest === 'up';
	const isModal = useIsModal();
	const darkness = isLaidOut && isVisible ? 0.2 : 0;
	const isMotionReduced = useReducedMotion();
	const movement = useAnimatedStyle(() => ({
		transform: [
			{ translateY: dragged.value * risen.value },
			{ translateY: `${100 * (1 - risen.value)}%` },
		],
	}));

	const content = (
		<View style={styles.content}>
			<DragToClose isEnabled={isHeaderDraggable} dragged={dragged} onClose={onClose}>
				<View>{header}</View>
			</DragToClose>
			{children}
		</View>
	);

	return (
		<SheetWindow
			key={attempt}
			aria-label={label}
			transparent
			hardwareAccelerated
			statusBarTranslucent
			navigationBarTranslucent
			supportedOrientations={ALL_ORIENTATIONS}
			{...modalProps}
			isOpen={isVisible}
			onLeave={onClose}
			onGone={onGone}
			visible={!isModalGone}
			onShow={(event) => {
				isShown.current = true;
				modalProps.onShow?.(event);
			}}
			onDismiss={Platform.OS === 'ios' ? onGone : undefined}
		>
			{/* Stops focus events here. The list that contains the sheet would take the focused view for one
			   of its own, and scroll to it. */}
			<GestureHandlerRootView onFocus={(event) => event.stopPropagation()}>
				<SafeAreaListener onChange={onAreaChange} style={[styles.container, containerStyle]}>
					{isModal && (
						<Animated.View
							style={[StyleSheet.absoluteFill, styles.backdrop, { opacity: darkness }]}
						>
							<View
								onStartShouldSetResponder={() => true}
								onResponderRelease={takesTaps ? onClose : undefined}
								style={styles.fill}
							/>
						</Animated.View>
					)}
					<Animated.View
						// A browser focuses the first view of the window that can have the focus. If that
						// were a control, the next key could close the sheet or run the control's action.
						tabIndex={-1}
						pointerEvents={takesTaps ? 'auto' : 'box-only'}
						// The phone carries that out a moment later, and a second tap may come before.
						onStartShouldSetResponderCapture={() => !takesTaps}
						// A phone's window has no name for screen readers, so the view that fills it has the
						// name too.
						role="group"
						aria-label={label}
						accessibilityViewIsModal
						onAccessibilityEscape={onClose}
						onLayout={({ nativeEvent }) => {
							setIsLaidOut(true);
							onHeightChange?.(nativeEvent.layout.height);
						}}
						style={[
							styles.sheet,
							!isModal && styles.floating,
							style,
							{ minHeight, transitionDuration: isMotionReduced ? 0 : 300 },
							movement,
						]}
					>
						{Platform.OS === 'ios' ? (
							<DragToClose
								isEnabled={isContentDraggable}
								dragged={dragged}
								onClose={onClose}
								touchAction="auto"
								userSelect="auto"
							>
								{content}
							</DragToClose>
						) : (
							content
						)}
					</Animated.View>
				</SafeAreaListener>
			</GestureHandlerRootView>
		</SheetWindow>
	);
}

const styles = {
	container: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
	backdrop: { backgroundColor: '#000', transitionProperty: 'opacity', transitionDuration: 50 },
	fill: { flex: 1 },
	sheet: {
		width: '100%',
		maxWidth: MAX_WIDTH,
		maxHeight: '100%',
		outlineStyle: 'solid',
		outlineWidth: 0,
		transitionProperty: 'minHeight',
		transitionTimingFunction: 'ease-out',
	},
	floating: { boxShadow: '0 0 0 1px #0002, 0 4px 32px #0004' },
	content: { flexShrink: 1, flexGrow: 1 },
} as const;

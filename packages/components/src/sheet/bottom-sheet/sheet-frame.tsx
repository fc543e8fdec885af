import { useReducedMotion } from '@veltrane/compose';
import { useEffect, useState } from 'react';
import type { ReactNode } from 'react';
import { Modal, Platform, StyleSheet, View } from 'react-native';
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

interface SheetFrameProps {
	isVisible: boolean;
	label?: string;
	header: ReactNode;
	children: ReactNode;
	/** Whether the sheet follows a finger that moves down anywhere, not on its header alone; only on iOS. */
	isContentDraggable: boolean;
	isHeaderDraggable: boolean;
	/** The sheet grows to it and shrinks from it. */
	minHeight: number;
	style?: StyleProp<ViewStyle>;
	/** Around the sheet. */
	containerStyle?: StyleProp<ViewStyle>;
	/** The user wants to be rid of the sheet. */
	onClose: () => void;
	/** Called when nothing is left of the sheet on the screen. */
	onGone: () => void;
	onAreaChange: (area: Metrics) => void;
	onHeightChange?: (height: number) => void;
	modalProps: ModalProps;
}

const ENTER = { duration: 400, easing: Easing.out(Easing.cubic) };
/** As long as a second tap may follow the one that closed the sheet: that one isn't meant for the page. */
const LEAVE = { duration: 400, easing: Easing.out(Easing.quad) };

const ALL_ORIENTATIONS: ModalProps['supportedOrientations'] = [
	'portrait',
	'portrait-upside-down',
	'landscape',
	'landscape-left',
	'landscape-right',
];

/** The window of a sheet: it rises over a dimmed screen, follows the finger and sinks again. */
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
	/** Where the sheet has come to rest; nowhere while it moves. */
	const [rest, setRest] = useState<'up' | 'down'>();
	const risen = useSharedValue(0);
	const dragged = useSharedValue(0);

	useEffect(() => {
		if (!isVisible) {
			// From where the finger has let go of it.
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
		// iOS takes its time to remove a window, and tells when it has.
		if (isModalGone && Platform.OS !== 'ios') {
			onGone();
		}
	}, [isModalGone, onGone]);

	// The second of two quick taps isn't meant for what passes under the finger.
	const takesTaps = rest === 'up';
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
		<Modal
			aria-label={label}
			transparent
			hardwareAccelerated
			statusBarTranslucent
			navigationBarTranslucent
			supportedOrientations={ALL_ORIENTATIONS}
			{...modalProps}
			visible={!isModalGone}
			onDismiss={Platform.OS === 'ios' ? onGone : undefined}
		>
			{/* The list that opened the sheet would take what has the focus for its own, and scroll after it. */}
			<GestureHandlerRootView onFocus={(event) => event.stopPropagation()}>
				<SafeAreaListener onChange={onAreaChange} style={[styles.container, containerStyle]}>
					<Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, { opacity: darkness }]}>
						<View
							onStartShouldSetResponder={() => true}
							onResponderRelease={takesTaps ? onClose : undefined}
							style={styles.fill}
						/>
					</Animated.View>
					<Animated.View
						// A browser gives the focus to the first view that takes it: a key must neither close the sheet nor
						// do at once what stands first in it.
						tabIndex={-1}
						pointerEvents={takesTaps ? 'auto' : 'box-only'}
						// A phone's window takes no name, so what fills it has it too.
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
		</Modal>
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
	content: { flexShrink: 1, flexGrow: 1 },
} as const;

import { BackgroundScheme, useDebounce, useEvent } from '@veltrane/compose';
import { showAndroidSoftKeyboard, subscribeAndroidModalClosed } from '@veltrane/host';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { useEffect, useMemo, useState } from 'react';
import type { ReactNode } from 'react';
import { Platform, StatusBar, useWindowDimensions, View } from 'react-native';
import type { ModalProps, StyleProp, ViewStyle } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import type { Metrics } from 'react-native-safe-area-context';

import { createStyles, radius, spacing } from '../../style';
import { coverPage } from '../page-cover';
import { BottomSheetProvider } from './context';
import type { SheetContext, SheetListProps } from './context';
import { createLayoutAnimator } from './layout-animator';
import { SheetFrame } from './sheet-frame';
import { SheetHeader } from './sheet-header';
import type { SheetHeaderProps } from './sheet-header';
import { SheetList } from './sheet-list';
import { getMaxHeight } from './sheet-size';
import { useClosing } from './use-closing';
import { useKeyboard } from './use-keyboard';
import { createStage, StageContext, usePresence } from './use-presence';

type OwnModalProps = 'children' | 'onDismiss' | 'style' | 'visible';

/** The properties of a sheet. Those that the sheet doesn't use itself are passed to React Native's `Modal`. */
export interface BottomSheetProps extends SheetHeaderProps, Omit<ModalProps, OwnModalProps> {
	isVisible?: boolean;
	/** The name of the sheet for screen readers. The default is the title. */
	accessibilityLabel?: string;
	/**
	 * Called when the sheet should close, possibly more than once. The caller then has to set `isVisible` to
	 * false.
	 */
	onClose?: () => void;
	/** Called when the sheet has disappeared. */
	onDismiss?: () => void;
	/**
	 * Called when the sheet has disappeared. On Android, the sheet then leaves the rest to the caller: it
	 * doesn't call `onDismiss` or `onClose`, and doesn't bring back the keyboard.
	 */
	onModalHide?: () => void;
	/** Whether the content is a `NavigationContainer`, whose screens scroll by themselves. */
	hasNavigation?: boolean;
	/** Whether the sheet fills the screen when it opens. */
	isFullScreen?: boolean;
	/** Whether the sheet has its maximal height even if it has little content. */
	setMinHeightToMaxHeight?: boolean;
	style?: StyleProp<ViewStyle>;
	contentStyle?: StyleProp<ViewStyle>;
	onKeyboardShow?: () => void;
	onKeyboardHide?: () => void;
	/**
	 * Whether each choice in the sheet immediately changes the page behind it. That page then keeps the
	 * edited content visible above the sheet.
	 */
	changesPage?: boolean;
	children?: ReactNode;
}

/**
 * A panel that rises from the bottom edge of the screen. While the sheet is hidden, nothing of it is mounted.
 */
export function BottomSheet({ isVisible = false, ...props }: BottomSheetProps) {
	const [isPresent, onGone] = usePresence(isVisible);

	return isPresent ? (
		// A sheet has the phone's colour scheme, even if a block of the post opens it.
		<BackgroundScheme value={undefined}>
			<OpenSheet {...props} isVisible={isVisible} onGone={onGone} />
		</BackgroundScheme>
	) : null;
}

/**
 * The height of a sheet: that of the screen, that of the content up to a limit, or that of the content
 * without a limit.
 */
type Extent = 'full' | 'limited' | 'free';

/** The part of the screen that a sheet may use. */
interface Area {
	top: number;
	bottom: number;
	/** The lower end of the sheet's window. Some phones end the window at the keyboard. */
	end: number;
}

const toArea = ({ insets, frame }: Metrics): Area => ({
	top: insets.top,
	bottom: insets.bottom,
	// Rounded, because the metrics from the start and those that are measured later can differ by less than a
	// point.
	end: Math.round(frame.y + frame.height),
});

/** A list that is scrolled by less than this counts as being at its top. */
const TOP_ZONE = 10;

function OpenSheet({
	isVisible,
	onClose,
	onDismiss,
	onModalHide,
	onGone,
	title,
	leftButton,
	rightButton,
	header,
	hideHeader = false,
	withHeaderSeparator,
	allowDragIndicator,
	hasNavigation = false,
	isFullScreen: isInitiallyFullScreen = false,
	setMinHeightToMaxHeight = false,
	style,
	contentStyle,
	onKeyboardShow,
	onKeyboardHide,
	changesPage = false,
	accessibilityLabel = title,
	testID = 'bottom-sheet',
	children,
	...modalProps
}: BottomSheetProps & { isVisible: boolean; onGone: () => void }) {
	const styles = useStyles();
	const window = useWindowDimensions();
	const [stage] = useState(createStage);
	const [animator] = useState(createLayoutAnimator);
	const [area, setArea] = useState<Area>(() =>
		initialWindowMetrics ? toArea(initialWindowMetrics) : { top: 0, bottom: 0, end: window.height },
	);
	const [headerHeight, setHeaderHeight] = useState(0);
	const [extent, setExtent] = useState<Extent>(isInitiallyFullScreen ? 'full' : 'limited');
	const isFullScreen = extent === 'full';
	const isMaxHeightSet = extent === 'limited';
	const [scrollEnabled, setScrollEnabled] = useState(true);
	const [bounces, setBounces] = useState(false);

	const keyboard = useKeyboard({
		isEnabled: isVisible,
		onMove: animator.withKeyboard,
		onShow: onKeyboardShow,
		onHide: onKeyboardHide,
	});
	// The sheet makes no room for a floating keyboard, which never covers anything for long.
	const coveredHeight =
		keyboard && keyboard.width >= window.width
			? Math.max(0, area.end - keyboard.screenY - area.bottom)
			: 0;
	const maxHeight = isMaxHeightSet
		? getMaxHeight({
				window,
				headerHeight,
				keyboardHeight: keyboard?.height ?? 0,
				statusBarHeight: (Platform.OS === 'android' && StatusBar.currentHeight) || 0,
				safeAreaBottomInset: area.bottom,
			})
		: Infinity;

	useEffect(() => setBounces(false), [window.width, window.height]);

	// The height is only measured for a sheet that changes the page. Any other sheet would render again for
	// nothing.
	const [height, setHeight] = useState(0);
	// Debounced, because a sheet that grows reports each step.
	const noteHeight = useDebounce(setHeight, 100);
	const top = area.end - height;
	useEffect(
		() => (height ? coverPage({ top, isOpen: isVisible }) : undefined),
		[height, isVisible, top],
	);

	const { close, goBack, ...handlers } = useClosing(onClose);
	const requestClose = useEvent(() => onClose?.());
	useEffect(() => {
		const subscription = subscribeAndroidModalClosed(requestClose);
		return () => subscription?.remove();
	}, [requestClose]);

	const handleGone = useEvent(() => {
		onModalHide?.();
		if (Platform.OS === 'ios' || !onModalHide) {
			showAndroidSoftKeyboard();
			onDismiss?.();
			close();
		}
		onGone();
	});
	const handleUnmount = useEvent(() => {
		if (isVisible) {
			showAndroidSoftKeyboard();
		}
	});
	useEffect(() => handleUnmount, [handleUnmount]);

	// These functions stay the same while the sheet is open, because the sheet's content calls them in
	// effects.
	const [switches] = useState(() => ({
		shouldEnableBottomSheetScroll: setScrollEnabled,
		// A full-screen sheet stays full-screen: this function is also called on the way back to a
		// full-screen page of the sheet.
		shouldEnableBottomSheetMaxHeight: (isEnabled: boolean) =>
			setExtent((last) => (last === 'full' ? last : isEnabled ? 'limited' : 'free')),
		setIsFullScreen: (isFull: boolean) =>
			setExtent((last) => (isFull ? 'full' : last === 'full' ? 'limited' : last)),
	}));
	const { onHandleClosingBottomSheet, onHandleHardwareButtonPress } = handlers;
	const context = useMemo<SheetContext>(() => {
		const height = isFullScreen
			? styles.fill
			: isMaxHeightSet && { maxHeight, minHeight: setMinHeightToMaxHeight ? maxHeight : 0 };
		const listProps: SheetListProps = {
			bounces,
			scrollEnabled,
			onScroll: ({ nativeEvent }) => setBounces(nativeEvent.contentOffset.y >= TOP_ZONE),
			scrollEventThrottle: 16,
			style: [styles.body, height],
			contentContainerStyle: [styles.content, contentStyle, isFullScreen && styles.grown],
			keyboardShouldPersistTaps: 'always',
			automaticallyAdjustContentInsets: false,
			safeAreaBottomInset: area.bottom,
		};
		return {
			...switches,
			onHandleClosingBottomSheet,
			onHandleHardwareButtonPress,
			isBottomSheetContentScrolling: false,
			listProps,
			safeAreaBottomInset: area.bottom,
			maxHeight,
			isMaxHeightSet,
		};
	}, [
		area.bottom,
		bounces,
		contentStyle,
		isFullScreen,
		isMaxHeightSet,
		maxHeight,
		onHandleClosingBottomSheet,
		onHandleHardwareButtonPress,
		scrollEnabled,
		setMinHeightToMaxHeight,
		styles,
		switches,
	]);

	// On Android, a full-screen sheet extends behind the status bar.
	const isEdgeToEdge = isFullScreen && Platform.OS === 'android';
	const start = isEdgeToEdge ? 0 : area.top;
	return (
		<StageContext value={stage}>
			<BottomSheetProvider value={context}>
				<SheetFrame
					label={accessibilityLabel}
					isVisible={isVisible}
					isHeaderDraggable={scrollEnabled}
					isContentDraggable={scrollEnabled && !bounces}
					onClose={close}
					onGone={handleGone}
					onAreaChange={(metrics) => {
						const next = toArea(metrics);
						setArea((current) => (isShallowEqual(current, next) ? current : next));
					}}
					onHeightChange={changesPage ? noteHeight : undefined}
					containerStyle={{ paddingTop: start }}
					minHeight={isFullScreen ? area.end - start : 0}
					style={[
						styles.sheet,
						isEdgeToEdge && [styles.edgeToEdge, { paddingTop: area.top + spacing.small }],
						{ paddingBottom: coveredHeight },
						style,
					]}
					header={
						<View
							testID={`${testID}-header`}
							onLayout={({ nativeEvent: { layout } }) => {
								if (headerHeight && Math.round(layout.height) !== Math.round(headerHeight)) {
									animator.withLast();
								}
								setHeaderHeight(layout.height);
							}}
						>
							<SheetHeader
								isFullScreen={isFullScreen}
								onClose={close}
								{...{ title, leftButton, rightButton, header, hideHeader }}
								{...{ withHeaderSeparator, allowDragIndicator }}
							/>
						</View>
					}
					modalProps={{ testID, onRequestClose: goBack, ...modalProps }}
				>
					{hasNavigation ? (
						<View style={context.listProps!.style}>{children}</View>
					) : (
						<SheetList>
							{children}
							<View style={{ height: area.bottom || 20 }} />
						</SheetList>
					)}
				</SheetFrame>
			</BottomSheetProvider>
		</StageContext>
	);
}

const useStyles = createStyles((colors) => ({
	sheet: {
		overflow: 'hidden',
		borderTopLeftRadius: radius.medium,
		borderTopRightRadius: radius.medium,
		backgroundColor: colors.surface,
	},
	edgeToEdge: { borderTopLeftRadius: 0, borderTopRightRadius: 0 },
	fill: { flexGrow: 1, flexShrink: 1 },
	// Content that may shrink is never higher than its list, which then has nothing to scroll. So this
	// content may only grow.
	grown: { flexGrow: 1 },
	body: { flexShrink: 1 },
	content: { paddingHorizontal: spacing.large },
}));

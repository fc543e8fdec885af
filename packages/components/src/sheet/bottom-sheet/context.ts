import { createContext } from 'react';
import type { ScrollViewProps, StyleProp, ViewStyle } from 'react-native';

/** Answers whether it has dealt with the press. */
export type BackHandler = () => boolean;

/** What a list inside a sheet takes over to scroll as the sheet's own list does. */
export interface SheetListProps extends Pick<
	ScrollViewProps,
	| 'automaticallyAdjustContentInsets'
	| 'bounces'
	| 'disableScrollViewPanResponder'
	| 'onScroll'
	| 'scrollEnabled'
	| 'scrollEventThrottle'
	| 'style'
> {
	contentContainerStyle: Array<StyleProp<ViewStyle>>;
	safeAreaBottomInset: number;
}

/** What a sheet offers to its content; outside a sheet its functions do nothing. */
export interface SheetContext {
	shouldEnableBottomSheetScroll: (isEnabled: boolean) => void;
	/** Without the limit the sheet is as high as its content. */
	shouldEnableBottomSheetMaxHeight: (isEnabled: boolean) => void;
	/** Has a function run once when the sheet closes, in place of the one registered before. */
	onHandleClosingBottomSheet: (handler: (() => void) | null) => void;
	/** Asks a function first when the phone's back button is pressed, in place of the one before. */
	onHandleHardwareButtonPress: (handler: BackHandler | null) => void;
	setIsFullScreen: (isFullScreen: boolean) => void;
	isBottomSheetContentScrolling: boolean;
	listProps?: SheetListProps;
	safeAreaBottomInset?: number;
	maxHeight?: number;
	isMaxHeightSet?: boolean;
	/** Whether its content stands in a page instead of a sheet. */
	isInPage?: boolean;
}

export const BottomSheetContext = createContext<SheetContext>({
	shouldEnableBottomSheetScroll() {},
	shouldEnableBottomSheetMaxHeight() {},
	onHandleClosingBottomSheet() {},
	onHandleHardwareButtonPress() {},
	setIsFullScreen() {},
	isBottomSheetContentScrolling: false,
});

export const { Provider: BottomSheetProvider, Consumer: BottomSheetConsumer } = BottomSheetContext;

import { createContext } from 'react';
import type { ScrollViewProps, StyleProp, ViewStyle } from 'react-native';

/** Handles a press of the phone's back button, and returns whether it has done so. */
export type BackHandler = () => boolean;

/** The properties with which a list inside a sheet scrolls like the sheet's own list. */
export interface SheetListProps extends Pick<
	ScrollViewProps,
	| 'automaticallyAdjustContentInsets'
	| 'bounces'
	| 'keyboardShouldPersistTaps'
	| 'onScroll'
	| 'scrollEnabled'
	| 'scrollEventThrottle'
	| 'style'
> {
	contentContainerStyle: Array<StyleProp<ViewStyle>>;
	safeAreaBottomInset: number;
}

/** What a sheet provides to its content. Outside a sheet, the functions do nothing. */
export interface SheetContext {
	shouldEnableBottomSheetScroll: (isEnabled: boolean) => void;
	/** Turns the height limit of the sheet on or off. Without the limit, the sheet is as high as its content. */
	shouldEnableBottomSheetMaxHeight: (isEnabled: boolean) => void;
	/** Sets the function that runs once when the sheet closes. It replaces the previous one. */
	onHandleClosingBottomSheet: (handler: (() => void) | null) => void;
	/**
	 * Sets the function that is called first when the phone's back button is pressed. It replaces the
	 * previous one.
	 */
	onHandleHardwareButtonPress: (handler: BackHandler | null) => void;
	setIsFullScreen: (isFullScreen: boolean) => void;
	isBottomSheetContentScrolling: boolean;
	listProps?: SheetListProps;
	safeAreaBottomInset?: number;
	maxHeight?: number;
	isMaxHeightSet?: boolean;
	/** Whether the content is in a page of the browser edition instead of a sheet. */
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

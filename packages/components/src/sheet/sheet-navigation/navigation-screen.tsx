import { useFocusEffect, useIsFocused, useNavigation } from '@react-navigation/native';
import type { StackNavigationOptions } from '@react-navigation/stack';
import { useCallback, useContext, useLayoutEffect, useRef } from 'react';
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { LayoutChangeEvent } from 'react-native';

import { BottomSheetContext } from '../bottom-sheet/context';
import { SheetList } from '../bottom-sheet/sheet-list';
import { BottomSheetNavigationContext } from './context';

export interface NavigationScreenProps {
	name: string;
	children?: ReactNode;
	/** Whether the sheet fills the phone's screen while this screen is shown. */
	fullScreen?: boolean;
	/** Whether the content scrolls by itself. */
	isScrollable?: boolean;
	/** Set by a nested container, whose outer screen does the scrolling. */
	isNested?: boolean;
	/** The initial parameters of the route. Only the container reads this property and `options`. */
	initialParams?: object;
	options?: StackNavigationOptions;
}

/** A screen of a `NavigationContainer`. */
export function NavigationScreen({
	name,
	children,
	fullScreen = false,
	isScrollable = false,
	isNested = false,
}: NavigationScreenProps) {
	const navigation = useNavigation();
	const isFocused = useIsFocused();
	const window = useWindowDimensions();
	const { setHeight } = useContext(BottomSheetNavigationContext);
	const {
		onHandleHardwareButtonPress,
		shouldEnableBottomSheetMaxHeight,
		setIsFullScreen,
		safeAreaBottomInset = 0,
	} = useContext(BottomSheetContext);
	const measuredHeight = useRef(0);

	// A layout effect runs before the effects of the content, so that a back handler of the content replaces
	// this one.
	useLayoutEffect(() => {
		if (isFocused) {
			onHandleHardwareButtonPress(() => {
				if (!navigation.canGoBack()) {
					onHandleHardwareButtonPress(null);
					return false;
				}
				shouldEnableBottomSheetMaxHeight(true);
				navigation.goBack();
				return true;
			});
		}
	}, [isFocused, navigation, onHandleHardwareButtonPress, shouldEnableBottomSheetMaxHeight]);

	useFocusEffect(
		useCallback(() => {
			if (fullScreen) {
				setHeight(window.height);
				setIsFullScreen(true);
			} else if (measuredHeight.current) {
				setIsFullScreen(false);
				setHeight(measuredHeight.current);
			}
		}, [fullScreen, setHeight, setIsFullScreen, window.height]),
	);

	const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
		if (fullScreen || layout.height === measuredHeight.current) return;
		// A sheet may begin with another screen, and return to this one.
		if (isFocused || measuredHeight.current === 0) measuredHeight.current = layout.height;
		if (isFocused) setHeight(layout.height);
	};

	const testID = `navigation-screen-${name}`;
	if (isScrollable || isNested) {
		return (
			<View testID={testID} onLayout={onLayout} style={fullScreen && styles.fill}>
				{children}
			</View>
		);
	}
	return (
		<SheetList>
			<View testID={testID} onLayout={onLayout}>
				{children}
				<View style={{ height: safeAreaBottomInset || 16 }} />
			</View>
		</SheetList>
	);
}

const styles = StyleSheet.create({ fill: { flex: 1 } });

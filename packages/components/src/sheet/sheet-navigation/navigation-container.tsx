import {
	DefaultTheme,
	NavigationContainer as Navigation,
	NavigationIndependentTree,
	useIsFocused,
	useNavigation,
	useRoute,
} from '@react-navigation/native';
import type { ParamListBase, Theme } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import {
	Children,
	cloneElement,
	isValidElement,
	useCallback,
	useContext,
	useLayoutEffect,
	useMemo,
	useRef,
	useState,
} from 'react';
import type { ReactElement, ReactNode } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, {
	Easing,
	useAnimatedStyle,
	useSharedValue,
	withTiming,
} from 'react-native-reanimated';

import { BottomSheetContext } from '../bottom-sheet/context';
import { useColors } from '../../style';
import { BottomSheetNavigationContext, BottomSheetNavigationProvider } from './context';
import type { NavigationScreenProps } from './navigation-screen';
import { makeInert } from './make-inert';
import { FADE, router, screenOptions } from './stack';

export interface NavigationContainerProps {
	/** One element a screen; the first is the one shown first. */
	children?: ReactNode;
	/** The outermost container of a sheet; without it the container stands in another's screen. */
	main?: boolean;
	/** Whether the sheet grows and shrinks from one screen's height to the next one's. */
	animate?: boolean;
	theme?: Theme;
	style?: StyleProp<ViewStyle>;
	testID?: string;
}

/** The height of a container that no screen has told its own yet. */
const UNMEASURED = 1;

const GROWTH = { duration: 300, easing: Easing.out(Easing.cubic) };

/** A stack of screens in a sheet that was opened with `hasNavigation`; as high as the screen shown. */
export function NavigationContainer({
	children,
	main = false,
	animate = false,
	theme,
	style,
	testID,
}: NavigationContainerProps) {
	const { maxHeight = Infinity, isMaxHeightSet = false } = useContext(BottomSheetContext);
	const { currentHeight: outerHeight } = useContext(BottomSheetNavigationContext);
	const height = useSharedValue(UNMEASURED);
	const target = useRef(UNMEASURED);
	// One in another's screen is scrolled with that.
	const limit = main && isMaxHeightSet ? maxHeight : Infinity;

	useLayoutEffect(() => {
		// So that the sheet doesn't collapse while the first screen is measured.
		height.value = outerHeight.value || UNMEASURED;
	}, [height, outerHeight]);

	// A new function with each new limit: the screen shown then tells its height again.
	const setHeight = useCallback(
		(screenHeight: number) => {
			const next = Math.min(screenHeight, limit);
			if (screenHeight > UNMEASURED && Math.round(next) !== Math.round(target.current)) {
				const isFirst = target.current === UNMEASURED;
				target.current = next;
				height.value = animate && !isFirst ? withTiming(next, GROWTH) : next;
			}
		},
		[animate, height, limit],
	);
	const context = useMemo(() => ({ currentHeight: height, setHeight }), [height, setHeight]);
	const growth = useAnimatedStyle(() => ({ height: height.value }));

	const [Stack] = useState(() => createStackNavigator<ParamListBase>());
	const stack = useMemo(
		() => (
			<Stack.Navigator
				detachInactiveScreens={false}
				screenOptions={screenOptions}
				UNSTABLE_router={router}
			>
				{Children.toArray(children)
					.filter((child): child is ReactElement<NavigationScreenProps> => isValidElement(child))
					.map((screen) => {
						const { name, initialParams, options } = screen.props;
						return (
							<Stack.Screen key={name} {...{ name, initialParams, options }}>
								{() => <Layer>{main ? screen : cloneElement(screen, { isNested: true })}</Layer>}
							</Stack.Screen>
						);
					})}
			</Stack.Navigator>
		),
		[Stack, children, main],
	);

	return (
		<Animated.View testID={testID} style={[styles.container, style, growth]}>
			<BottomSheetNavigationProvider value={context}>
				{main ? <MainNavigation theme={theme}>{stack}</MainNavigation> : stack}
			</BottomSheetNavigationProvider>
		</Animated.View>
	);
}

/** A screen that another one covers stays as it is. The Tab key would still find what is in it. */
function Layer({ children }: { children: ReactElement }) {
	const isFocused = useIsFocused();
	const { key } = useRoute();
	const { getState } = useNavigation();
	const view = useRef<View>(null);
	const [isHidden, setIsHidden] = useState(false);
	useLayoutEffect(() => {
		// One that goes is covered by none.
		const isCovered = !isFocused && getState()!.routes.some((route) => route.key === key);
		if (!isCovered) return undefined;
		const uncover = makeInert(view.current);
		if (uncover || Platform.OS !== 'android') return uncover;
		// Android passes over no other views than hidden ones. What is in there keeps its size and its place.
		const timer = setTimeout(() => setIsHidden(true), FADE);
		return () => {
			clearTimeout(timer);
			setIsHidden(false);
		};
	}, [getState, isFocused, key]);
	return (
		<View ref={view} style={[styles.layer, isHidden && styles.hidden]}>
			{children}
		</View>
	);
}

/** Keeps the stack apart from that of the sheet out of which this one was opened. */
function MainNavigation({ theme, children }: { theme?: Theme; children: ReactNode }) {
	const { surface } = useColors();
	const usualTheme = useMemo(
		() => ({ ...DefaultTheme, colors: { ...DefaultTheme.colors, background: surface } }),
		[surface],
	);
	return (
		<NavigationIndependentTree>
			<Navigation theme={theme ?? usualTheme} documentTitle={NO_TITLE}>
				{children}
			</Navigation>
		</NavigationIndependentTree>
	);
}

const NO_TITLE = { enabled: false };

const styles = StyleSheet.create({
	container: { flexShrink: 1 },
	layer: { flex: 1 },
	hidden: { display: 'none' },
});

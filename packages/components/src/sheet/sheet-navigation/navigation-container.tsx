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
import type { HostInstance, StyleProp, ViewStyle } from 'react-native';
import Animated, {
	Easing,
	useAnimatedStyle,
	useSharedValue,
	withTiming,
} from 'react-native-reanimated';

import { BottomSheetContext } from '../bottom-sheet/context';
import { SheetPage } from '../bottom-sheet/sheet-page';
import { useColors } from '../../style';
import { BottomSheetNavigationContext, BottomSheetNavigationProvider } from './context';
import type { NavigationScreenProps } from './navigation-screen';
import { makeInert } from './make-inert';
import { FADE, router, screenOptions } from './stack';

export interface NavigationContainerProps {
	/** One element for each screen. The first screen is shown initially. */
	children?: ReactNode;
	/**
	 * Whether this is the outermost container of a sheet. Any other container is nested in a screen of
	 * another one.
	 */
	main?: boolean;
	/** Whether the sheet's height is animated when the screen changes. */
	animate?: boolean;
	theme?: Theme;
	style?: StyleProp<ViewStyle>;
	testID?: string;
}

/** The height of a container before any screen has reported its own height. */
const UNMEASURED = 1;

const GROWTH = { duration: 300, easing: Easing.out(Easing.cubic) };

/**
 * A stack of screens in a sheet that was opened with `hasNavigation`. The container is as high as its current
 * screen.
 */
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
	// A nested container scrolls with the screen around it, so its height has no limit.
	const limit = main && isMaxHeightSet ? maxHeight : Infinity;

	useLayoutEffect(() => {
		// The container starts with the height of the one around it. Otherwise the sheet would collapse while
		// the first screen is measured.
		height.value = outerHeight.value || UNMEASURED;
	}, [height, outerHeight]);

	// This function changes with the limit, which makes the current screen report its height again.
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
								{() => (
									<Layer>
										{main ? <Page>{screen}</Page> : cloneElement(screen, { isNested: true })}
									</Layer>
								)}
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

/**
 * Wraps a screen, which stays mounted while another screen covers it. While it is covered, the Tab key and
 * screen readers must not reach its content.
 */
function Layer({ children }: { children: ReactElement }) {
	const isFocused = useIsFocused();
	const { key } = useRoute();
	const { getState } = useNavigation();
	const view = useRef<View>(null);
	const lastFocused = useRef<HostInstance>(undefined);
	const [isHidden, setIsHidden] = useState(false);
	useLayoutEffect(() => {
		if (isFocused) return undefined;
		const isCovered = getState()!.routes.some((route) => route.key === key);
		if (!isCovered) {
			// The screen is being removed. Android would give the focus of its field to the next one in the sheet.
			// A text of the post may have the focus below the sheet, and keeps it.
			lastFocused.current?.blur();
			return undefined;
		}
		const uncover = makeInert(view.current);
		if (uncover || Platform.OS !== 'android') return uncover;
		// On Android, screen readers skip only hidden views. The content of a hidden view keeps its size and
		// position.
		const timer = setTimeout(() => setIsHidden(true), FADE);
		return () => {
			clearTimeout(timer);
			setIsHidden(false);
		};
	}, [getState, isFocused, key]);
	return (
		<View
			ref={view}
			onFocus={({ target }) => {
				lastFocused.current = target as unknown as HostInstance;
			}}
			style={[styles.layer, isHidden && styles.hidden]}
		>
			{children}
		</View>
	);
}

const Page = ({ children }: { children: ReactNode }) => (
	<SheetPage isShown={useIsFocused()}>{children}</SheetPage>
);

/** Separates this stack of screens from that of the sheet from which this sheet was opened. */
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

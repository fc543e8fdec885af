import Clipboard from '@react-native-clipboard/clipboard';
import Slider from '@react-native-community/slider';
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { useEffect, type ReactElement } from 'react';
import { createRoot } from 'react-dom/client';
import { Text, View } from 'react-native';
import { Gesture, GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import { LinearGradient } from 'react-native-linear-gradient';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';
import Video from 'react-native-video';
import { WebView } from 'react-native-webview';
import { expect, test, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

function draw(element: ReactElement): HTMLElement {
	const page = document.createElement('div');
	page.style.cssText = 'display:flex;width:390px;height:800px';
	document.body.style.margin = '0';
	document.body.replaceChildren(page);
	createRoot(page).render(element);
	return page;
}

test('an animated view moves by a shared value', async () => {
	function Moving() {
		const x = useSharedValue(0);
		const style = useAnimatedStyle(() => ({ transform: [{ translateX: x.value }] }));
		useEffect(() => {
			x.value = withTiming(40, { duration: 50 });
		}, [x]);
		return <Animated.View testID="moving" style={[{ width: 10, height: 10 }, style]} />;
	}
	const page = draw(<Moving />);
	const getMoving = () => page.querySelector('[data-testid=moving]');
	await expect.poll(() => getMoving()?.getBoundingClientRect().left).toBe(40);
});

test('a tap reaches a gesture', async () => {
	const onTap = vi.fn<() => void>();
	draw(
		<GestureHandlerRootView>
			<GestureDetector gesture={Gesture.Tap().runOnJS(true).onEnd(onTap)}>
				<View testID="target" style={{ width: 100, height: 100 }} />
			</GestureDetector>
		</GestureHandlerRootView>,
	);
	await userEvent.click(browser.getByTestId('target'));
	await expect.poll(() => onTap).toHaveBeenCalledOnce();
});

test('screens of a stack follow each other', async () => {
	const Stack = createStackNavigator<{ first: undefined; second: undefined }>();
	const page = draw(
		<SafeAreaProvider>
			<NavigationContainer>
				<Stack.Navigator>
					<Stack.Screen name="first">
						{({ navigation }) => <Text onPress={() => navigation.navigate('second')}>Onward</Text>}
					</Stack.Screen>
					<Stack.Screen name="second">{() => <Text>Arrived</Text>}</Stack.Screen>
				</Stack.Navigator>
			</NavigationContainer>
		</SafeAreaProvider>,
	);
	await userEvent.click(browser.getByText('Onward'));
	await expect.poll(() => page.textContent).toContain('Arrived');
});

test('drawings, gradients, sliders, insets and videos are shown', async () => {
	function Insets() {
		return <Text>top {useSafeAreaInsets().top}</Text>;
	}
	const page = draw(
		<SafeAreaProvider>
			<Svg width={24} height={24} viewBox="0 0 24 24">
				<Path d="M0 0h24v24H0z" fill="red" />
			</Svg>
			<LinearGradient
				colors={['red', 'blue']}
				locations={[0, 1]}
				useAngle
				angle={90}
				style={{ height: 20 }}
				testID="gradient"
			/>
			<Slider minimumValue={0} maximumValue={10} value={5} testID="slider" />
			<Insets />
			<Video source={{ uri: 'data:video/mp4;base64,' }} paused controls />
		</SafeAreaProvider>,
	);
	await expect.poll(() => page.textContent).toContain('top 0');
	expect(page.querySelector('svg path')!.getBoundingClientRect().width).toBe(24);
	expect(getComputedStyle(page.querySelector('[data-testid=gradient]')!).backgroundImage).toContain(
		'90deg',
	);
	expect(page.querySelector('[data-testid=slider]')).toBeTruthy();
	expect(page.querySelector('video')).toBeTruthy();
});

test('the clipboard is left alone where the browser would ask the user first', async () => {
	const read = vi.spyOn(navigator.clipboard, 'readText').mockResolvedValue('copied');
	const query = vi.spyOn(navigator.permissions, 'query').mockRejectedValueOnce(new TypeError());
	await expect(Clipboard.getString()).rejects.toThrow(TypeError);
	query.mockResolvedValueOnce({ state: 'prompt' } as PermissionStatus);
	await expect(Clipboard.getString()).resolves.toBe('');
	expect(read).not.toHaveBeenCalled();
	query.mockResolvedValueOnce({ state: 'granted' } as PermissionStatus);
	await expect(Clipboard.getString()).resolves.toBe('copied');
});

test('a web page runs its scripts, sends messages and asks before it navigates', async () => {
	const onMessage = vi.fn<(data: string) => void>();
	const onShouldStartLoadWithRequest = vi.fn<(request: object) => boolean>(() => false);
	draw(
		<WebView
			source={{ html: '<a href="https://site.test/next">next</a>', baseUrl: 'https://site.test/' }}
			injectedJavaScript="ReactNativeWebView.postMessage('ready'); document.querySelector('a').click()"
			onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
			onShouldStartLoadWithRequest={onShouldStartLoadWithRequest}
		/>,
	);
	await expect.poll(() => onMessage).toHaveBeenCalledWith('ready');
	await expect
		.poll(() => onShouldStartLoadWithRequest)
		.toHaveBeenCalledWith(expect.objectContaining({ url: 'https://site.test/next' }));
});

/** The simulated native modules of React Native, of the linked packages and of the host. */
import { dom } from '../fabric/measuring';
import { addTimer, guard, removeTimer } from '../runtime/loop';
import { fault } from '../runtime/report';
import { describeWindow, device, isIOS, scope, setup } from '../runtime/setup';
import { PICTURE } from '../views';
import { actionSheetModule } from './action-sheet';
import { gestureModule } from './gestures';
import { createBridge } from './host';
import { answering, lenient } from './module';
import { reanimatedModule } from './reanimated';
import { accessibility } from './screen-reader';
import { workletsModule } from './worklets';

const withConstants = (getConstants: () => object, methods?: object) =>
	lenient({ getConstants, ...methods });

/** Creates native modules that must exist but do nothing. */
const idle = (names: string) =>
	Object.fromEntries(names.split(/\s+/).map((name) => [name, lenient({})]));

/** Answers when a picture has been loaded. */
const loaded = <Size>(size: Size): Promise<Size> => {
	const time = device.loading?.();
	return time
		? new Promise((resolve) => addTimer(() => resolve(size), time))
		: Promise.resolve(size);
};

const [major, minor, patch] = setup.reactNative.split('.').map(Number);
const reactNativeVersion = { major, minor, patch, prerelease: null };

interface Exception {
	message: string;
	stack?: { methodName: string; file: string; lineNumber: number; column: number }[];
}

function reportException({ message, stack = [] }: Exception): void {
	// The log has already reported the errors that come from `console.error`.
	if (message.startsWith('console.error')) return;
	const places = stack
		.slice(0, 8)
		.map((at) => `    at ${at.methodName} (${at.file}:${at.lineNumber}:${at.column + 1})`);
	fault([`Reported: ${message.slice(0, 600)}`, ...places].join('\n'));
}

/** What was copied in another app. iOS asks the user each time before the editor reads it. */
export const clipboard = { text: '', reads: 0 };

/** The addresses that were opened in other apps. */
export const links: string[] = [];

const linking = lenient({
	getInitialURL: () => Promise.resolve(null),
	canOpenURL: () => Promise.resolve(true),
	openURL: (url: string) => Promise.resolve(void links.push(url)),
});

/** The native driver of animations. It ends each animation immediately, at the target value. */
const animated = lenient({
	startAnimatingNode: (_id: number, _node: number, config: { toValue?: number }, done: unknown) =>
		answering({ finished: true, value: config.toValue })(done),
});

const ofIOS = {
	...idle('KeyboardObserver AlertManager ModalManager'),
	PlatformConstants: withConstants(() => ({
		reactNativeVersion,
		osVersion: '18.0',
		systemName: 'iOS',
		interfaceIdiom: 'phone',
	})),
	SourceCode: withConstants(() => ({ scriptURL: 'file:///app/main.jsbundle' })),
	SettingsManager: withConstants(() => ({ settings: {} })),
	ImageLoader: lenient({ getSize: () => loaded([PICTURE.width, PICTURE.height]) }),
	AccessibilityManager: accessibility,
	ActionSheetManager: actionSheetModule,
	LinkingManager: linking,
	NativeAnimatedTurboModule: animated,
};

const ofAndroid = {
	...idle('DeviceEventManager DialogManagerAndroid SoundManager ToastAndroid'),
	PlatformConstants: withConstants(() => ({
		reactNativeVersion,
		Version: 35,
		Release: '15',
		uiMode: 'normal',
	})),
	SourceCode: withConstants(() => ({ scriptURL: 'assets://index.android.bundle' })),
	ImageLoader: lenient({ getSize: () => loaded(PICTURE) }),
	AccessibilityInfo: accessibility,
	IntentAndroid: linking,
	NativeAnimatedModule: animated,
};

const modules: Record<string, object> = {
	...(isIOS ? ofIOS : ofAndroid),
	...idle(`Networking WebSocketModule Vibration Clipboard DevSettings DevMenu LogBox RNSModule
		RNCWebViewModule RNSVGRenderableModule RNSVGSvgViewModule FastImageViewModule VideoManager
		VideoDecoderInfoModule`),
	AppState: withConstants(() => ({ initialAppState: 'active' })),
	Appearance: lenient({ getColorScheme: () => device.scheme }),
	DeviceInfo: withConstants(() => {
		const window = describeWindow();
		return { Dimensions: { window, screen: window }, isEdgeToEdge: !isIOS };
	}),
	ExceptionsManager: lenient({ reportException }),
	I18nManager: withConstants(() => ({
		isRTL: device.isRTL,
		doLeftAndRightSwapInRTL: true,
		localeIdentifier: 'en_US',
	})),
	NativeDOMCxx: dom,
	NativeIdleCallbacksCxx: {
		requestIdleCallback: (run: (deadline: object) => void) =>
			addTimer(() => run({ didTimeout: false, timeRemaining: () => 50 }), 1),
		cancelIdleCallback: removeTimer,
	},
	NativeMicrotasksCxx: {
		queueMicrotask: (run: () => void) => void Promise.resolve().then(() => guard(run)),
	},
	// Undefined leaves each feature flag at its default.
	NativeReactNativeFeatureFlagsCxx: new Proxy({}, { get: () => () => undefined }),
	StatusBarManager: withConstants(() => ({ HEIGHT: 44, DEFAULT_BACKGROUND_COLOR: 0 }), {
		getHeight: answering({ height: 44 }),
	}),
	RNCClipboard: lenient({
		getString: () => {
			clipboard.reads++;
			return Promise.resolve(clipboard.text);
		},
		hasURL: () => Promise.resolve(false),
		hasWebURL: () => Promise.resolve(/^https?:\S+$/.test(clipboard.text)),
		hasString: () => Promise.resolve(clipboard.text !== ''),
		setString: (text: string) => void (clipboard.text = text),
	}),
	RNCSafeAreaContext: withConstants(() => {
		const { insets, width, height } = device;
		return { initialWindowMetrics: { insets, frame: { x: 0, y: 0, width, height } } };
	}),
	RNGestureHandlerModule: gestureModule,
	ReanimatedModule: reanimatedModule,
	WorkletsModule: workletsModule,
};

Object.assign(scope, {
	RN$Bridgeless: true,
	RN$registerCallableModule() {},
	RN$isRuntimeReady: () => true,
	nativeModuleProxy: new Proxy(
		{},
		{
			// Creates the bridge only when the bundle requests it. By then, the file of scenarios may have
			// changed `device`.
			get: (_, name: string) =>
				name === 'TessaroBridge' ? createBridge() : (modules[name] ?? null),
		},
	),
});

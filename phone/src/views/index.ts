/** The kinds of native views that do something by themselves. */
import { emit } from '../fabric/events';
import { type Behaviour, behaviours } from '../fabric/view';
import { onNextFrame, post } from '../runtime/loop';
import { device, scope } from '../runtime/setup';
import { loseFocus, focusCommands } from './keyboard';
import { marquet } from './marquet';
import { modal } from './modal';
import { scrollView } from './scroll-view';

/** Every picture has this size. */
export const PICTURE = { width: 800, height: 600 };

const commands = focusCommands();

const textInput: Behaviour = {
	commands,
	remove: loseFocus,
	update(view, { autoFocus }, before) {
		if (autoFocus && !before) post(() => commands.focus(view));
	},
};

const image: Behaviour = {
	update(view, _props, before) {
		if (before) return;
		emit(view, 'topLoad', { source: { ...PICTURE, uri: '' } });
		emit(view, 'topLoadEnd');
	},
};

const safeArea: Behaviour = {
	// It knows its insets only once it is on the screen.
	layOut: (view) =>
		onNextFrame(() => emit(view, 'topInsetsChange', { insets: device.insets, frame: view.frame })),
};

const KINDS = {
	Marquet: marquet,
	RCTSinglelineTextInputView: textInput,
	RCTMultilineTextInputView: textInput,
	AndroidTextInput: textInput,
	RCTScrollView: scrollView,
	AndroidHorizontalScrollView: scrollView,
	RCTModalHostView: modal,
	ModalHostView: modal,
	RCTImageView: image,
	RNCSafeAreaProvider: safeArea,
};

for (const [name, behaviour] of Object.entries(KINDS)) behaviours.set(name, behaviour);

const taking = (names: string) => ({
	NativeProps: Object.fromEntries(
		`${names} testID nativeID onLayout accessible accessibilityLabel accessibilityHint pointerEvents`
			.split(' ')
			.map((name) => [name, /[cC]olor$/.test(name) ? 'UIColor' : 'id']),
	),
});

/** Views of the old style tell their properties through the interop layer. */
const OLD_STYLE: Record<string, object> = {
	BVLinearGradient: taking(
		'startPoint endPoint colors locations useAngle angle angleCenter borderRadii',
	),
	RCTVideo: taking('src paused muted controls resizeMode'),
};

Object.assign(scope, {
	RN$LegacyInterop_UIManager_getConstants: () => OLD_STYLE,
	RN$LegacyInterop_UIManager_getConstantsForViewManager: (name: string) => OLD_STYLE[name],
	RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
	// The navigator asks for this one, and hosts don't bring it.
	__nativeComponentRegistry__hasComponent: (name: string) => !name.includes('MaskedView'),
});

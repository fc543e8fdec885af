/** The native views that have a behaviour of their own. */
import { emit } from '../fabric/events';
import { isDrawn, setNativeProps } from '../fabric/tree';
import { type Behaviour, behaviours } from '../fabric/view';
import { onNextFrame, post } from '../runtime/loop';
import { fault } from '../runtime/report';
import { device, scope } from '../runtime/setup';
import { loseFocus, focusCommands } from './keyboard';
import { marquet } from './marquet';
import { modal } from './modal';
import { scrollView } from './scroll-view';
import { inputOf } from './text-input';

/** The size of every picture on the simulated phone. */
export const PICTURE = { width: 800, height: 600 };

const commands = focusCommands();

const textInput: Behaviour = {
	commands: {
		...commands,
		focus(view) {
			if (!isDrawn(view) && !view.props.autoFocus) {
				fault(
					`Android opens no keyboard for a field that isn't on the screen yet (${view.owners})`,
				);
			}
			commands.focus(view);
		},
		setTextAndSelection(view, eventCount: number, text: string | null) {
			if (text !== null) inputOf(view).take(text, eventCount);
		},
	},
	remove: loseFocus,
	update(view, { autoFocus, text, mostRecentEventCount }, before) {
		inputOf(view).take(text as string | undefined, Number(mostRecentEventCount));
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
	// The view reports its insets one frame after its layout, because it only knows them once it is on the
	// screen.
	layOut: (view) =>
		onNextFrame(() => emit(view, 'topInsetsChange', { insets: device.insets, frame: view.frame })),
};

/** Keeps its content away from those edges of the screen that its provider touches. */
const safeAreaView: Behaviour = {
	update(view, { edges, mode = 'padding' }, before) {
		const provider = view.lineage.find(({ name }) => name === 'RNCSafeAreaProvider');
		if (before || !provider) return;
		const { x, y, width, height } = provider.frame;
		const [right, bottom] = [device.width - x - width, device.height - y - height];
		const distances = Object.entries({ top: y, left: x, right, bottom });
		const spaces = distances.map(([edge, distance]) => {
			const isOff = Reflect.get(edges as object, edge) === 'off';
			const inset = device.insets[edge as keyof typeof device.insets];
			const name = `${mode}${edge[0]!.toUpperCase()}${edge.slice(1)}`;
			return [name, isOff ? 0 : Math.max(0, inset - Math.max(0, distance))];
		});
		setNativeProps(view.node!, Object.fromEntries(spaces));
	},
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
	RNCSafeAreaView: safeAreaView,
};

for (const [name, behaviour] of Object.entries(KINDS)) behaviours.set(name, behaviour);

const taking = (names: string) => ({
	NativeProps: Object.fromEntries(
		`${names} testID nativeID onLayout accessible accessibilityLabel accessibilityHint pointerEvents`
			.split(' ')
			.map((name) => [name, /[cC]olor$/.test(name) ? 'UIColor' : 'id']),
	),
});

/**
 * The properties of the native views that were written for React Native's old architecture. The bundle reads
 * them through the interop layer.
 */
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
	// The navigation package checks for the native view `MaskedView`, which hosts don't include.
	__nativeComponentRegistry__hasComponent: (name: string) => !name.includes('MaskedView'),
});

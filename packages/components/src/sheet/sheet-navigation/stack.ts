import type { NavigationAction } from '@react-navigation/native';
import type { StackNavigationOptions, StackNavigatorProps } from '@react-navigation/stack';
import { Easing, LogBox } from 'react-native';

// Screens get functions as parameters. The library warns that these can't be stored, but the navigation state
// is never stored.
LogBox.ignoreLogs(['Non-serializable values were found in the navigation state']);

/** How long one screen fades into the next, in milliseconds. */
export const FADE = 200;

const transition = {
	animation: 'timing',
	config: { duration: FADE, easing: Easing.ease },
} as const;

/**
 * The screens of a sheet fade into each other, and have no header except the one that they render themselves.
 */
export const screenOptions: StackNavigationOptions = {
	headerShown: false,
	gestureEnabled: false,
	keyboardHandlingEnabled: false,
	animation: 'fade',
	transitionSpec: { open: transition, close: transition },
	cardStyleInterpolator: ({ current }) => ({ cardStyle: { opacity: current.progress } }),
	cardOverlayEnabled: false,
};

const goingBack = (action: NavigationAction): NavigationAction =>
	action.type === 'NAVIGATE'
		? { ...action, payload: { ...action.payload, pop: true, merge: true } }
		: action;

/** Navigating to a screen that is already in the stack goes back to it, with the new parameters. */
export const router: StackNavigatorProps['UNSTABLE_router'] = (original) => ({
	getStateForAction: (state, action, options) =>
		original.getStateForAction(state, goingBack(action) as typeof action, options),
});

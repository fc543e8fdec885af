/**
 * `react-native` in the browser: react-native-web, and the few names of the phone's edition that it
 * lacks.
 */
export * from 'react-native-web';

import { NativeModules, UIManager } from 'react-native-web';
import { createElement, useSyncExternalStore, type ComponentType } from 'react';

import { Appearance } from './appearance';

export { Appearance };

export const useColorScheme = () =>
	useSyncExternalStore((changed) => {
		const subscription = Appearance.addChangeListener(changed);
		return () => subscription.remove();
	}, Appearance.getColorScheme);

export const TurboModuleRegistry = {
	get: (name: string) => NativeModules[name] ?? null,
	getEnforcing(name: string) {
		const module = NativeModules[name];
		if (!module) throw new Error(`The native module "${name}" isn't part of the browser's phone.`);
		return module;
	},
};

/** A native view has nothing to show here; its name in the page tells what is missing. */
export function requireNativeComponent(
	name: string,
): ComponentType<{ children?: React.ReactNode }> {
	const Missing = ({ children }: { children?: React.ReactNode }) =>
		createElement('div', { 'data-native-view': name }, children);
	Missing.displayName = name;
	return Missing;
}

export const codegenNativeComponent = requireNativeComponent;

export function codegenNativeCommands({ supportedCommands }: { supportedCommands: string[] }) {
	return Object.fromEntries(
		supportedCommands.map((command) => [
			command,
			(view: unknown, ...parameters: unknown[]) =>
				UIManager.dispatchViewManagerCommand?.(view, command, parameters),
		]),
	);
}

export const DrawerLayoutAndroid = requireNativeComponent('DrawerLayoutAndroid');

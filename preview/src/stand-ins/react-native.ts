/**
 * The module that third-party packages get for `react-native`: react-native-web, with the few exports of the
 * phone's edition that it lacks.
 */
export * from 'react-native-web';

import { createElement, type ComponentType, type ReactNode } from 'react';
import { NativeModules } from 'react-native-web';

export const TurboModuleRegistry = {
	get: (name: string) => NativeModules[name] ?? null,
	getEnforcing(name: string) {
		const module = NativeModules[name];
		if (!module) throw new Error(`The native module "${name}" isn't part of the browser's phone.`);
		return module;
	},
};

/**
 * Returns an empty element for a native view that has no browser edition. Its `data-native-view` attribute
 * names the missing view.
 */
export function requireNativeComponent(name: string): ComponentType<{ children?: ReactNode }> {
	const Missing = ({ children }: { children?: ReactNode }) =>
		createElement('div', { 'data-native-view': name }, children);
	Missing.displayName = name;
	return Missing;
}

export const codegenNativeComponent = requireNativeComponent;

type NativeView = Record<string, ((...parameters: unknown[]) => void) | undefined>;

/** Creates the commands of a native view. Each command calls the method of the same name on the view's ref. */
export function codegenNativeCommands({ supportedCommands }: { supportedCommands: string[] }) {
	return Object.fromEntries(
		supportedCommands.map((command) => [
			command,
			(view: NativeView, ...parameters: unknown[]) => view[command]?.(...parameters),
		]),
	);
}

export const DrawerLayoutAndroid = requireNativeComponent('DrawerLayoutAndroid');

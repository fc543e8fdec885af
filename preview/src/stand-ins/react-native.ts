/**
 * `react-native` for packages of the registry, which know browsers: react-native-web, and the few
 * names of the phone's edition that it lacks.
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

/** A native view has nothing to show here; its name in the page tells what is missing. */
export function requireNativeComponent(name: string): ComponentType<{ children?: ReactNode }> {
	const Missing = ({ children }: { children?: ReactNode }) =>
		createElement('div', { 'data-native-view': name }, children);
	Missing.displayName = name;
	return Missing;
}

export const codegenNativeComponent = requireNativeComponent;

type NativeView = Record<string, ((...parameters: unknown[]) => void) | undefined>;

/** A command of a native view is a method of what its reference holds. */
export function codegenNativeCommands({ supportedCommands }: { supportedCommands: string[] }) {
	return Object.fromEntries(
		supportedCommands.map((command) => [
			command,
			(view: NativeView, ...parameters: unknown[]) => view[command]?.(...parameters),
		]),
	);
}

export const DrawerLayoutAndroid = requireNativeComponent('DrawerLayoutAndroid');

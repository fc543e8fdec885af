declare module 'react-native-web' {
	export const NativeModules: Record<string, unknown>;
	export const UIManager: {
		dispatchViewManagerCommand?: (view: unknown, command: string, parameters: unknown[]) => void;
	};
}

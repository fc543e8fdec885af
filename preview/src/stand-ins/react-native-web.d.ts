declare module 'react-native-web' {
	export * from 'react-native';
	export const NativeModules: Record<string, unknown>;
}

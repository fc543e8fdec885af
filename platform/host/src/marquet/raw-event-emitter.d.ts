/** React Native's own types leave it out. */
declare module 'react-native/Libraries/Core/RawEventEmitter' {
	export interface RawEvent {
		eventName: string;
		nativeEvent: { target?: number; text?: string };
	}
	const RawEventEmitter: {
		/** "*" stands for the events of all names. */
		addListener(name: string, listener: (event: RawEvent) => void): { remove(): void };
	};
	export default RawEventEmitter;
}

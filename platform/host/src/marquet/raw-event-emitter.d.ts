/** Declares this module because React Native's own types leave it out. */
declare module 'react-native/Libraries/Core/RawEventEmitter' {
	export interface RawEvent {
		eventName: string;
		nativeEvent: { target?: number; number?: number };
	}
	const RawEventEmitter: {
		/** With the name "*", the listener gets all events. */
		addListener(name: string, listener: (event: RawEvent) => void): { remove(): void };
	};
	export default RawEventEmitter;
}

import type { NativeSyntheticEvent } from 'react-native';

/**
 * Returns an event with the fields that React Native passes to handlers. A copy made with `{ ...event }` has
 * them all.
 */
export function eventWith<Data>(nativeEvent: Data): NativeSyntheticEvent<Data> {
	const event = {
		nativeEvent,
		defaultPrevented: false,
		preventDefault() {
			event.defaultPrevented = true;
		},
		persist() {},
	};
	return event as NativeSyntheticEvent<Data>;
}

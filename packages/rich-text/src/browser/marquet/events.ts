import type { NativeSyntheticEvent } from 'react-native';

/** An event as the view framework hands it over. Nothing in it is lost when it is copied. */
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

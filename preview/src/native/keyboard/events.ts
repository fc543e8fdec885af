import { Keyboard, type KeyboardEvent, type KeyboardMetrics } from 'react-native-web';

import { Platform } from '../platform';

interface Subscription {
	name: string;
	listener: (event: KeyboardEvent) => void;
}

const subscriptions = new Set<Subscription>();
let metrics: KeyboardMetrics | undefined;

/**
 * Reports the keyboard's position to the editor, or that the keyboard has closed, with the events of the
 * chosen platform.
 */
export function reportKeyboard(place: KeyboardMetrics | undefined): void {
	const gone = { screenX: 0, screenY: innerHeight, width: innerWidth, height: 0 };
	const event: KeyboardEvent = {
		duration: 0,
		easing: 'keyboard',
		startCoordinates: metrics ?? gone,
		endCoordinates: place ?? gone,
		isEventFromThisApp: true,
	};
	metrics = place;
	const move = place ? 'Show' : 'Hide';
	const moments =
		Platform.OS === 'ios'
			? ['WillChangeFrame', `Will${move}`, 'DidChangeFrame', `Did${move}`]
			: [`Did${move}`];
	for (const moment of moments) {
		for (const { name, listener } of [...subscriptions]) {
			if (name === `keyboard${moment}`) listener(event);
		}
	}
}

Object.assign(Keyboard, {
	isVisible: () => metrics !== undefined,
	metrics: () => metrics,
	addListener(name: string, listener: Subscription['listener']) {
		const subscription = { name, listener };
		subscriptions.add(subscription);
		return { remove: () => void subscriptions.delete(subscription) };
	},
});

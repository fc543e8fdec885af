/** The native side of the phone's screen reader: whether it is on, and what the editor has it say. */
import type { ShadowNode, View } from '../fabric/view';
import { isIOS } from '../runtime/setup';
import { answering, emitDeviceEvent } from './module';

/**
 * The messages that the editor has announced and the views to which it has moved the screen reader, in order.
 */
export const told: (string | View)[] = [];

let isOn = false;

export function switchScreenReader(on: boolean): void {
	told.length = 0;
	if (on === isOn) return;
	isOn = on;
	emitDeviceEvent(isIOS ? 'screenReaderChanged' : 'touchExplorationDidChange', on);
}

/** The native module for the accessibility settings. All of them are off, except the screen reader if `isOn`. */
export const accessibility = new Proxy(
	{},
	{
		get: (_, property) => {
			const name = String(property);
			if (name.startsWith('announce')) return (message: string) => void told.push(message);
			const answer = isOn && /VoiceOver|TouchExploration/.test(name);
			return /^(is|getCurrent)/.test(name)
				? (resolve: unknown) => answering(answer)(resolve)
				: () => {};
		},
	},
);

export function sendAccessibilityEvent({ view }: ShadowNode, event: string): void {
	if (event === 'focus') told.push(view);
}

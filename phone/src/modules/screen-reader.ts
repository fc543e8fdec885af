/** The phone's screen reader, as the editor learns of it and speaks through it. */
import type { ShadowNode, View } from '../fabric/view';
import { isIOS } from '../runtime/setup';
import { answering, emitDeviceEvent } from './module';

/** What it has been told to say, and the views that it was sent to, in their order. */
export const told: (string | View)[] = [];

let isOn = false;

export function switchScreenReader(on: boolean): void {
	told.length = 0;
	if (on === isOn) return;
	isOn = on;
	emitDeviceEvent(isIOS ? 'screenReaderChanged' : 'touchExplorationDidChange', on);
}

/** No setting for people with a handicap is on, but for the screen reader. */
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

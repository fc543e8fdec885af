import { type NativeSyntheticEvent, findNodeHandle } from 'react-native';
import RawEventEmitter, { type RawEvent } from 'react-native/Libraries/Core/RawEventEmitter';
import type { Leaver } from './late-events';

/*
 * People go on typing into a view until the phone takes it away, which is a moment after React has forgotten it.
 * React passes what they type to nobody. Only who hears all events can still tell it: where this ever fails, those
 * few letters are lost, and nothing else.
 */

/** In the order in which they have the keyboard. */
let leavers: readonly { leaver: Leaver; tag: number | null }[] = [];
let subscription: { remove(): void } | undefined;

function hear({ eventName, nativeEvent }: RawEvent): void {
	// A view that is gone has no number any more, save in what it told just before.
	const isLate = !nativeEvent.target || leavers.some(({ tag }) => tag === nativeEvent.target);
	if (eventName === 'topFocus') {
		const next = leavers.findIndex(({ leaver }) => !leaver.hasFocus);
		if (!isLate) {
			stopHearingOut();
		} else if (next >= 0) {
			leavers = leavers.slice(next);
			leavers[0]!.leaver.hasFocus = true;
		}
	} else if (isLate && leavers[0]?.leaver.hasFocus) {
		const event = { nativeEvent, preventDefault() {}, persist() {} } as NativeSyntheticEvent<never>;
		leavers[0].leaver.listeners[eventName]?.(event);
	}
}

export function hearOut(leaver: Leaver, view: Parameters<typeof findNodeHandle>[0]): void {
	const own = { leaver, tag: findNodeHandle(view) };
	// The others have yet to get the keyboard that this one has.
	leavers = leaver.hasFocus ? [own, ...leavers] : [...leavers, own];
	subscription ??= RawEventEmitter.addListener('*', hear);
}

export function stopHearingOut(): void {
	leavers = [];
	subscription?.remove();
	subscription = undefined;
}

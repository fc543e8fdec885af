import { type NativeSyntheticEvent, findNodeHandle } from 'react-native';
import RawEventEmitter, { type RawEvent } from 'react-native/Libraries/Core/RawEventEmitter';
import type { Leaver } from './late-events';

/*
 * People go on typing into a view until the phone takes it away, which is a moment after React has forgotten it.
 * React passes what they type to nobody. Only who hears all events can still tell it: where this ever fails, those
 * few letters are lost, and nothing else.
 */

interface Heard {
	readonly leaver: Leaver;
	readonly tag: number | null;
}

const turnOf = ({ leaver }: Heard): number => (leaver.hasFocus ? 0 : leaver.turn);

/** In the order in which they have the keyboard. */
let leavers: readonly Heard[] = [];
let subscription: { remove(): void } | undefined;
/** The name of the last event, if it was such a view's. */
let lastLate: string | undefined;

function hear({ eventName, nativeEvent }: RawEvent): void {
	// A view that is gone has no number any more, save in what it told just before.
	const isLate = !nativeEvent.target || leavers.some(({ tag }) => tag === nativeEvent.target);
	// Some views tell of their focus twice.
	const isRepeated = isLate && eventName === 'topFocus' && eventName === lastLate;
	lastLate = isLate ? eventName : undefined;
	if (isRepeated) return;
	if (eventName === 'topFocus') {
		leavers = leavers.filter(({ leaver }) => !leaver.hasFocus);
		if (isLate && leavers[0]) leavers[0].leaver.hasFocus = true;
	} else if (isLate && leavers[0]?.leaver.hasFocus) {
		const event = { nativeEvent, preventDefault() {}, persist() {} } as NativeSyntheticEvent<never>;
		leavers[0].leaver.listeners[eventName]?.(event);
	}
}

export function hearOut(leaver: Leaver, view: Parameters<typeof findNodeHandle>[0]): void {
	leavers = [...leavers, { leaver, tag: findNodeHandle(view) }].sort(
		(one, other) => turnOf(one) - turnOf(other),
	);
	if (subscription) return;
	lastLate = undefined;
	subscription = RawEventEmitter.addListener('*', hear);
}

export function stopHearingOut(turn = Infinity): void {
	leavers = leavers.filter(({ leaver }) => leaver.turn > turn);
	if (leavers.length > 0) return;
	subscription?.remove();
	subscription = undefined;
}
